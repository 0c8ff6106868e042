import { router } from 'expo-router';

/** What was opened by a link has nothing below it. */
export function leaveItem() {
  if (router.canGoBack()) router.back();
  else router.replace('/inventory/stock');
}
