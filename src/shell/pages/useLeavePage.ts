import { type Href, router, useNavigation } from 'expo-router';

/**
 * Ends a page that has no more to show. What was opened by a link has nothing below it: it leads to `home`, or
 * stays. Whoever has gone on to another page meanwhile stays there.
 */
export function useLeavePage(home?: Href) {
  const navigation = useNavigation();
  return () => {
    if (!navigation.isFocused()) return;
    if (router.canGoBack()) router.back();
    else if (home) router.replace(home);
  };
}
