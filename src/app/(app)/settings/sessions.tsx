/*
 * Forwards the old settings address of the sessions screen.
 */
import { Redirect } from 'expo-router';

export default function LegacySessionsRoute() {
  return <Redirect href="/(app)/account/sessions" />;
}
