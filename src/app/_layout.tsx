/*
 * Hands the root of all routes over to the start-up code.
 */
import { AppRoot } from '@/start-up/root/AppRoot';

export default function RootLayout() {
  return <AppRoot />;
}
