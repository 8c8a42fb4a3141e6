/*
 * Fetches a token from the social login and passes it to the cloud manager, to sign in or to link.
 * Login starts this and returns at once; the outcome arrives through the callbacks, so
 * SetCallbackAction has to come first.
 */
#include "game/account/cloud/FacebookManager.h"

#include "engine/cloud/Errors.h"
#include "engine/templates/Templates.h"
#include "game/account/cloud/FirebaseManager.h"

REGISTER_COMPONENT(FacebookManager);

void FacebookManager::created() {
  // The first component stays the one that is asked; later ones do not replace it while it lives.
  if (!Inst) Inst = this;
}

void FacebookManager::SetCallbackAction(std::function<void()> next, std::function<void(std::string)> error) {
  Inst->nextAction = std::move(next);
  Inst->errorAction = std::move(error);
}

void FacebookManager::Login(bool isLink) {
  if (FirebaseManager::Inst->Cloud().reachable()) CallLogin(isLink).forget();
}

Task<> FacebookManager::CallLogin(bool isLink) {
  std::string token, problem;
  try {
    token = (co_await FirebaseManager::Inst->Cloud().auth().login(cloud::provider::social)).token;
  } catch (const cloud::Cancelled&) {
    problem = "The social login was canceled.";
  } catch (const std::exception& error) {
    problem = error.what();
  }
  // The callbacks of the latest SetCallbackAction count, as for every login.
  if (token.empty()) co_return errorAction(problem);
  if (isLink)
    FirebaseManager::Inst->LinkFacebookLogin(token, nextAction, errorAction);
  else
    FirebaseManager::Inst->isFacebookLogin(token, nextAction, errorAction);
}
