/*
 * Runs the title scene from the terms to the login, with the load of the data sheets between them.
 * StartUp waits for the terms, awaits Init and goes on to the server step only if IsLoaded holds.
 * Init asks for the list of sheets, has ReadTextFile bring each into the shared pack, and builds
 * tables from that pack on a worker thread while the gauge moves. Requests answer through shared
 * RequestAnswer objects that the routine polls, and what the load needs from outside goes through
 * `neighbours`.
 */
#include "game/core/start/AppMain.h"

#include "engine/device/Device.h"
#include "engine/device/Preferences.h"
#include "engine/templates/Templates.h"
#include "engine/value/Json.h"
#include "game/account/cloud/FirebaseManager.h"
#include "game/account/notices/MaintenanceNotifi.h"
#include "game/core/Game.h"
#include "game/core/GameManager.h"
#include "game/core/start/AppMainTitle.h"
#include "game/core/text/Base64Zip.h"
#include "game/core/text/FormatText.h"
#include "game/core/text/ReadLocalJsonData.h"
#include "game/services/ads/ADManager.h"
#include "game/services/options/GameOption.h"
#include "game/tables/sheets/SheetList.h"
#include "game/tables/sheets/TableExtension.h"
#include "game/tables/texts/LanguageDic.h"
#include "game/tables/texts/LanguageEnum.h"
#include "game/tables/texts/LanguageList.h"
#include "game/tables/texts/LocalizationUI.h"
#include "game/ui/QX_NoticePanel.h"
#include "game/ui/UICtrl.h"

REGISTER_COMPONENT(AppMain);

namespace {

constexpr std::int64_t frameShare = 8'000'000;  // nanoseconds of a frame that the check of the sheets may take

/// The sheets as the storage lists them: each name with the MD5 of its file.
struct SheetVersion {
  std::vector<std::pair<std::string, std::string>> SheetList;

  /// Names become names of files, so none may lead out of the folder.
  explicit SheetVersion(const std::string& json) {
    Value version = fromJson(json);
    if (!version["Version"].isNumber() || !version["SheetList"].isMap())
      throw std::runtime_error("SheetVersion lacks its version or its sheets");
    for (auto& [name, md5] : version["SheetList"].map()) {
      if (name.empty() || name.find_first_of("/\\") != name.npos || name.find("..") != name.npos || !md5.isText())
        throw std::runtime_error(fmt::format("SheetVersion lists \"{}\", which is no sheet", name));
      SheetList.emplace_back(name, md5.text());
    }
  }
};

/// What comes back of one request. The callbacks share it, since they may outlive the title.
struct RequestAnswer {
  bool come = false, ok = false;
  std::string text;  // or what went wrong
};

struct Built {
  std::shared_ptr<Excel::SheetList> tables;
  std::shared_ptr<const Excel::LanguageDic> texts;  // none: those of before stay
};

/// On the worker thread.
Built build(const Map& pack, const std::string& language) {
  // This runs beside the game thread, so it works on what it is handed and returns the result;
  // publishing is left to Init.
  Built built{std::make_shared<Excel::SheetList>(pack), nullptr};
  if (const Value* texts = pack.find(language))
    built.texts = Excel::TableReader::Read<Excel::LanguageDic>(Base64Zip::UnZip(texts->text()), language);
  return built;
}

}  // namespace

// --- the scene -------------------------------------------------------------------------------------------------------

void AppMain::created() {
  // Without a title object `title` stays empty, so firstUpdate returns at once and SetProcess
  // keeps doing nothing. Init can still be called by itself.
  if (MainTitleOb.empty()) return;
  world().device().keepAwake(false);
  title = UICtrl::Inst->CreateResource<AppMainTitle>(MainTitleOb);
  title->SetProcess(0);
  neighbours.SetProcess = [this](float now) { title->SetProcess(now); };
}

void AppMain::firstUpdate() {
  if (!title) return;
  GameManager::Inst->PlayBGM(Sound);
  world().device().setFrameRate(GameOption::FrameRate());
  world().device().setVerticalSync(GameOption::VSync() != 0);
  if (int player = world().device().player(); player > 1)  // else a second start looks as if everything were lost
    world().device().setTitle(FormatText(LocalizationUI::GetUiText("WindowOfPlayer"), player));
  MaintenanceNotifi::ResetPause();  // whoever was away before the start is back
  // During maintenance the session ends here and StartUp does not begin, so no terms are shown and
  // nothing is loaded.
  if (MaintenanceNotifi::isMainTenanceTime())
    FirebaseManager::Inst->EndSession(MaintenanceNotifi::MaintenancString());
  else
    start(StartUp());
}

Routine AppMain::StartUp() {
  if (world().part<Preferences>().integer("UserTermsInit") == 0) {
    // Cleared before the panel opens, since the wait below ends as soon as it is true. The panel's
    // callback holds a Ref and checks it, because the scene may be gone when the panel closes.
    isCallUserTerms = false;
    UICtrl::Inst->ShowPanel(UI_PANEL::QX_TermsPanel)->onFinshed = [self = Ref<AppMain>(this)] {
      if (self) self->isCallUserTerms = true;
    };
    co_await until([this] { return isCallUserTerms; });
  }
  title->SetProcess(1);
  AppMainTitle::ErrorMsg = "Initialize game settings information.";
  co_await Init();
  if (!IsLoaded()) {
    AppMainTitle::ErrorMsg = "Failed to load sheet.";
    co_return;
  }
  AppMainTitle::ErrorMsg = "All done";
  GameManager::Inst->PlayBGM(Sound);
  title->SetProcess(5);
  title->InitFirebaseFetchRemote([self = Ref<AppMain>(this)] {
    if (self) self->OnCallbackServerSelectCompleted();
  });
}

void AppMain::OnCallbackServerSelectCompleted() {
  AppMainTitle::ErrorMsg = "LoginPanelOn";
  UICtrl::Inst->CreateResource(LoginPanelOb);
}

// --- the load --------------------------------------------------------------------------------------------------------

AppMain::Neighbours AppMain::Usual() {
  return {
      [](std::string file, auto done, auto failed) {
        FirebaseManager::Inst->GetDoloadUrl(std::move(file), std::move(done), std::move(failed));
      },
      [](std::string message) {
        QX_NoticePanel::ViewFatalPopup(std::move(message), [] { Game::World().device().quit(); });
      },
      [] { FirebaseManager::Inst->UpdateNewVersionCallPopup(); },
      [](float) {},
  };
}

void AppMain::Fail(std::string error) {
  log::error("the sheets cannot be loaded: {}", error);
  // An empty error is taken for a network failure. A list of sheets that arrives empty ends here
  // that way, while a sheet that arrives empty brings its own message and shows DATA_FAILED.
  neighbours.ViewFatalPopup(error.empty() ? LocalizationUI::GetUiText(Excel::LanguageEnum::NetworkErrorPopup_001)
                                          : LocalizationUI::GetUiText("DATA_FAILED"));
}

void AppMain::ReadTextFile(std::string isKey, std::string md5String,
                           std::function<void(bool, std::string)> isComplete) {
  auto pack = ReadLocalJsonData::TotalReadJsonString;
  const Value* kept = pack->find(isKey);
  // A sheet that is here already completes before this method returns, so a caller must be ready
  // for isComplete during the call itself.
  if (kept && Base64Zip::MD5Hash(kept->text()) == md5String) return isComplete(true, {});
  // Both callbacks capture by copy, so the flag has to be shared for one to see what the other
  // did. Without it a failure would complete twice, the second time with "is empty" in place of
  // the real error.
  auto failed = std::make_shared<bool>(false);
  neighbours.GetDoloadUrl(
      isKey,
      [=](std::string text) {
        if (*failed) return;  // the empty text that follows an error
        if (text.empty()) return isComplete(false, fmt::format("{} is empty", isKey));
        // A different MD5 is only logged and the text is kept. If the list still names the same
        // MD5 at the next start, the comparison above fails and the sheet is fetched again.
        if (Base64Zip::MD5Hash(text) != md5String) log::warning("the sheet {} is not the one that is listed", isKey);
        pack->set(isKey, std::move(text));
        isComplete(true, {});
      },
      [=](std::string error) {
        *failed = true;
        isComplete(false, std::move(error));
      });
}

/// Whether the load has taken its share of this frame. Sheets that are here already take microseconds each: the title
/// keeps drawing, and nobody waits a frame for each of them.
bool AppMain::IsFrameSpent() const { return world().device().nanoseconds() - frameBegan >= frameShare; }

Routine AppMain::Init() {
  // Set back first and set to true in the last step, so a second load that ends early cannot pass
  // for a success because of the first.
  loaded = false;
  if (!ReadLocalJsonData::TotalReadJsonString) ReadLocalJsonData::LoadPack();

  auto version = std::make_shared<RequestAnswer>();
  neighbours.GetDoloadUrl(
      "SheetVersion",
      [version](std::string text) {
        // The check of `come` keeps the error when the empty text follows it. The fields are
        // filled from left to right, so the text is tested for emptiness before it is moved away.
        if (!version->come) *version = {true, !text.empty(), std::move(text)};
      },
      [version](std::string error) { *version = {true, false, std::move(error)}; });
  co_await until([version] { return version->come; });
  if (!version->ok) co_return Fail(version->text);
  std::optional<SheetVersion> sheets;
  std::string fault;
  try {
    sheets.emplace(version->text);
  } catch (const std::exception& error) {
    fault = error.what();
  }
  if (!sheets) co_return Fail(fault);

  float count = float(sheets->SheetList.size()), done = 0;
  frameBegan = world().device().nanoseconds();
  for (auto& [name, md5] : sheets->SheetList) {
    auto answer = std::make_shared<RequestAnswer>();
    ReadTextFile(name, md5, [answer](bool ok, std::string error) { *answer = {true, ok, std::move(error)}; });
    // A sheet from the pack has answered by now, and the loop goes on to the next without waiting
    // until 8 ms of the frame are used. After a wait the share is counted anew.
    if (!answer->come || IsFrameSpent()) {
      co_await until([answer] { return answer->come; });
      frameBegan = world().device().nanoseconds();
    }
    if (!answer->ok) co_return Fail(answer->text);
    // `done` is raised after its use, so four sheets show 3, 3.25, 3.5 and 3.75. An empty list
    // skips the loop and with it the division by zero.
    neighbours.SetProcess(3 + done++ / count);
  }

  // The count must be back at zero before the worker starts, or the gauge would begin with the
  // tables of the load before.
  SheetListCount = 0;
  Excel::SheetList::Publish(nullptr);
  std::shared_ptr<const Map> pack = ReadLocalJsonData::TotalReadJsonString;
  // The name of the language is copied here, on the game's thread, so the worker does not ask for
  // the current language while it builds.
  Task<Built> building = inBackground(
      world().queue(), [pack, language = std::string(Excel::AttributeOf(Excel::SheetList::Language()).name)] {
        return build(*pack, language);
      });
  while (!building.done()) {
    co_await nextFrame();
    neighbours.SetProcess(4 + std::min(1.f, float(SheetListCount) / float(pack->size())));
  }
  try {
    // take() may throw, and then neither the texts nor the tables are replaced by the lines after
    // it. A pack without texts for the language leaves the former Localization in place.
    Built built = building.take();
    if (built.texts) Excel::SheetList::Localization = std::move(built.texts);
    Excel::SheetList::Publish(std::move(built.tables));
    TableExtension::ClearList();
  } catch (const std::exception& error) {
    fault = error.what();
  }
  // The sheets have arrived but this build cannot make tables of them, so the player is asked to
  // update instead of being shown a failed download.
  if (!fault.empty() || !Excel::SheetList::Inst) {
    log::error("the tables cannot be built: {}", fault);
    co_return neighbours.UpdateNewVersionCallPopup();
  }
  pack.reset();
  co_await ReadLocalJsonData::CreateDownloadFile();
  co_await nextFrame();
  ADManager::InitAdmobManager();
  loaded = true;
}
