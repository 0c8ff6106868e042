import { Redirect, Stack } from 'expo-router';
import type { GuardRedirect } from '@/core/permissions/routeGuards';
import { SUB_APP_STACK_OPTIONS } from './subAppStackOptions';

/** The screens of one app, or the way out that its guard answered. */
export function SubAppStack({ redirect }: { redirect?: GuardRedirect }) {
  return redirect ? <Redirect href={redirect} /> : <Stack screenOptions={SUB_APP_STACK_OPTIONS} />;
}
