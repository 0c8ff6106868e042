/*
 * Sends people to the login or to their businesses in account mode, and otherwise shows the form
 * that redeems a code.
 */
import { Redirect } from 'expo-router';
import { useAccountMode } from '@/core/api/accountMode';
import { useHasAccountSession } from '@/core/session/accountTokenStore';
import { AuthShell } from '../kit/AuthShell';
import { AuthWaiting } from '../kit/AuthWaiting';
import { RedeemCodeForm } from './RedeemCodeForm';

export function JoinWithCodePage({ code }: { code?: string }) {
  const mode = useAccountMode();
  const hasAccount = useHasAccountSession();
  if (mode === 'account') {
    if (!hasAccount) return <Redirect href="/(auth)/login" />;
    // The code travels on as a route parameter; a missing or empty one leaves the parameters
    // empty.
    return <Redirect href={{ pathname: '/(auth)/businesses', params: code ? { code } : {} }} />;
  }
  return (
    <AuthShell>{mode ? <RedeemCodeForm initialCode={code ?? ''} /> : <AuthWaiting />}</AuthShell>
  );
}
