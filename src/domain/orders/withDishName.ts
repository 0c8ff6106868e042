/**
 * The app's own words for a refusal, led by the dish that it is about: of some changes only the server
 * knows, and its reason names the product, which the app's words don't.
 */
export function withDishName(error: unknown, names: readonly string[], text: string): string {
  const name = dishNamed(error, names);
  return name && !text.includes(name) ? `${name}: ${text}` : text;
}

/** The dish that a refusal is about, where it names one. */
export function dishNamed(error: unknown, names: readonly string[]): string | undefined {
  const reason = error instanceof Error ? error.message : '';
  return names
    .filter((one) => reason.includes(withoutVariant(one)))
    .sort((a, b) => b.length - a.length)[0];
}

/** Sizes may have parentheses of their own: "Café (Grande (500 cc))". */
export const withoutVariant = (name: string) => name.replace(/ \((?:[^()]|\([^()]*\))*\)$/, '');
