import { useLocalSearchParams } from 'expo-router';

/** The route's parameters of these names. Of one that a link repeats, the first counts. */
export function useTextParams<Name extends string>(...names: Name[]) {
  const params = useLocalSearchParams();
  const texts = names.map((name) => [name, [params[name]].flat()[0]]);
  return Object.fromEntries(texts) as Partial<Record<Name, string>>;
}
