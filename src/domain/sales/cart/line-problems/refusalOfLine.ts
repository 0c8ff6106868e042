import { useActiveOrderStore } from '../activeOrderStore';

/**
 * The app's own words for a refusal, led by the line of the cart that it is about: of some changes only the
 * server knows, and its reason names the product, which the app's words don't.
 */
export function refusalOfLine(error: unknown, text: string): string {
  const reason = error instanceof Error ? error.message : '';
  const [name] = useActiveOrderStore
    .getState()
    .items.map((line) => line.name)
    .filter((one) => reason.includes(withoutVariant(one)))
    .sort((a, b) => b.length - a.length);
  return name && !text.includes(name) ? `${name}: ${text}` : text;
}

const withoutVariant = (name: string) => name.replace(/ \([^()]*\)$/, '');
