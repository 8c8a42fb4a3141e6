// BigIntegerExtend beside GMP's own class on the same pairs, and whether every result agrees.
#include "game/core/numbers/BigIntegerExtend.h"

#include <gmpxx.h>
#include <time.h>

#include <cstdio>

namespace {

using Big = BigIntegerExtend;
// Compare steps by whole batches yet divides by `pairs`, so the counts passed to it are multiples
// of 1000: 1500 would run 2000 pairs and divide their time by 1500.
constexpr std::size_t batch = 1000;

double Nanoseconds() {
  timespec now;
  clock_gettime(CLOCK_THREAD_CPUTIME_ID, &now);
  return double(now.tv_sec) * 1e9 + double(now.tv_nsec);
}

// Pads to five digits so that one is left before the point: -7 becomes "00007", then "0.0007", and
// with its sign "-0.0007".
Big OfScaled(const mpz_class& scaled) {
  std::string digits = mpz_class(abs(scaled)).get_str();
  digits.insert(0, 5 - std::min<std::size_t>(5, digits.size()), '0');
  return Big((scaled < 0 ? "-" : "") + digits.insert(digits.size() - 4, 1, '.'));
}

std::string Text(const mpz_class& scaled) { return scaled.get_str(); }
// Multiplying by 10000 brings all four decimals before the point, so the text can be held against
// that of GMP's scaled integer: 1.5 gives "15000".
std::string Text(const Big& value) { return (value * 10000).ToOriginString(true); }
std::string Text(const std::string& text) { return text; }
std::string Text(int order) { return std::to_string(order); }

struct Pairs {
  std::vector<mpz_class> a, b;
  std::vector<Big> x, y;
};

std::size_t disagreeing = 0, hash = 0;

template <class Result, class F>
double Time(std::vector<Result>& results, F&& calculate) {
  double start = Nanoseconds();
  for (std::size_t i = 0; i < batch; i++) results[i] = calculate(i);
  return Nanoseconds() - start;
}

struct Row {
  const char* name;
  double ours = 0, theirs = 0;

  template <class Ours, class Theirs>
  void Run(Ours&& calculate, Theirs&& reference) {
    // Both vectors have their full size before the clock starts, and the texts are made and
    // compared after it has stopped, so neither counts in the times.
    std::vector<decltype(calculate(0))> mine(batch);
    std::vector<decltype(reference(0))> other(batch);
    ours += Time(mine, calculate);
    theirs += Time(other, reference);
    for (std::size_t i = 0; i < batch; i++) {
      std::string text = Text(mine[i]);
      disagreeing += text != Text(other[i]);
      hash = hash * 31 + std::hash<std::string>()(text);
    }
  }
};

void Compare(const char* title, std::size_t pairs, unsigned leastBits, unsigned mostBits) {
  static gmp_randclass random(gmp_randinit_default);
  auto next = [&] {
    // get_z_range leaves out its upper end, hence the + 1: limits of 1 and 60 give 1 to 60 bits. A
    // scaled value of 60 bits has up to 19 digits, 15 of them before the point.
    mpz_class bits = random.get_z_range(mostBits - leastBits + 1);
    mpz_class value = random.get_z_bits(leastBits + bits.get_ui());
    return mpz_class(random.get_z_bits(2) == 0 ? -value : value);
  };
  Row add{"add"}, multiply{"multiply"}, compare{"compare"}, text{"text"}, hit{"hit"};
  Pairs p;
  for (std::size_t done = 0; done < pairs; done += batch) {
    p = {};
    for (std::size_t i = 0; i < batch; i++) {
      p.x.push_back(OfScaled(p.a.emplace_back(next())));
      p.y.push_back(OfScaled(p.b.emplace_back(next())));
    }
    add.Run([&](auto i) { return p.x[i] + p.y[i]; }, [&](auto i) { return mpz_class(p.a[i] + p.b[i]); });
    // Each factor carries the scale of 10000, so the product carries it twice and one is divided
    // out: 15000 * 15000 / 10000 is 22500, or 2.25. The division cuts toward zero.
    multiply.Run([&](auto i) { return p.x[i] * p.y[i]; }, [&](auto i) { return mpz_class(p.a[i] * p.b[i] / 10000); });
    compare.Run([&](auto i) { return int(p.x[i] < p.y[i]); }, [&](auto i) { return int(p.a[i] < p.b[i]); });
    text.Run([&](auto i) { return p.x[i].ToOriginString(true); },
             [&](auto i) { return mpz_class(p.a[i] / 10000).get_str(); });
    // What one blow costs: the health that is left, and whether any is.
    const Big ratio = 1.25f;
    const mpz_class scaledRatio = 12500;
    hit.Run(
        [&](auto i) {
          Big left = p.x[i] - p.y[i] * ratio;
          return left > 0 ? left : Big();
        },
        [&](auto i) {
          // The product is cut to whole ten-thousandths before the subtraction, in the same order
          // as in the calculation above. Cutting after it could change the last digit.
          mpz_class left = p.a[i] - p.b[i] * scaledRatio / 10000;
          return left > 0 ? left : mpz_class();
        });
  }
  std::printf("%s, %zu pairs\n", title, pairs);
  for (const Row& row : {add, multiply, compare, text, hit})
    std::printf("  %-9s %7.1f ns   %7.1f ns with GMP's class   ratio %.2f\n", row.name, row.ours / double(pairs),
                row.theirs / double(pairs), row.ours / row.theirs);
}

}  // namespace

int main() {
  Compare("up to 15 digits", 400000, 1, 60);
  Compare("up to 30 digits", 400000, 1, 110);
  Compare("250 to 300 digits", 200000, 840, 1000);
  std::printf("%zu results disagree; hash %016zx\n", disagreeing, hash);
  return disagreeing != 0;
}
