/*
 * Forwards the old settings address of the account screen.
 */
import { Redirect } from 'expo-router';

export default function LegacyAccountRoute() {
  return <Redirect href="/(app)/account" />;
}
