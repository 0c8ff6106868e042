import { router } from 'expo-router';

/** A form that was opened by a link has nothing below it. */
export function leaveForm() {
  if (router.canGoBack()) router.back();
  else router.replace('/catalog');
}
