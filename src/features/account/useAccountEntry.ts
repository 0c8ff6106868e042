import { router } from 'expo-router';
import { useState } from 'react';
import {
  type AccountBusiness,
  type AccountSession,
  accountApi,
  isMfaRequired,
  type MfaChallenge,
} from '@/core/api/accountApi';
import { addToast } from '@/core/notices/addToast';
import { establishAccountSession } from '@/core/session/signIn';
import { accountErrorText } from './rules/signInErrors';
import { useHandleAuthSuccess } from './useHandleAuthSuccess';

type AccountEntryOptions = {
  /** Where to land once a business is entered. */
  next?: string;
  prefill?: string;
  /** The token of an invitation that waits to be accepted. */
  invite?: string;
  /** The business to go on in, where the person has several. */
  tenantId?: string;
};

/** A business asks for a second factor of its own, checked by another service than the account's. */
type PendingChallenge = { challenge: MfaChallenge; of: 'account' | 'business' };

/** Leads from a sign-in to an account into one of its businesses. */
export function useAccountEntry({ next, prefill, invite, tenantId }: AccountEntryOptions = {}) {
  const finish = useHandleAuthSuccess(next, prefill);
  const [pending, setPending] = useState<PendingChallenge | null>(null);
  const [enteringTenantId, setEnteringTenantId] = useState<string | null>(null);

  async function enter(tenantId: string): Promise<void> {
    setEnteringTenantId(tenantId);
    try {
      const answer = await accountApi.enter(tenantId);
      if (isMfaRequired(answer)) setPending({ challenge: answer, of: 'business' });
      else await finish(answer);
    } finally {
      setEnteringTenantId(null);
    }
  }

  /** Tells people of a failure, and answers whether there was none. */
  async function enterOrTell({ tenantId, name }: AccountBusiness): Promise<boolean> {
    try {
      await enter(tenantId);
      return true;
    } catch (error) {
      const description = accountErrorText(error);
      addToast({ color: 'danger', title: `No pudimos entrar a ${name}`, description });
      return false;
    }
  }

  async function continueFromSession(answer: AccountSession | MfaChallenge): Promise<void> {
    if (isMfaRequired(answer)) return setPending({ challenge: answer, of: 'account' });
    await establishAccountSession(answer);
    if (invite) {
      return router.replace({ pathname: '/(auth)/invite', params: { token: invite } });
    }
    const [first, ...others] = answer.businesses;
    const only = others.length === 0 ? first : undefined;
    const wanted = answer.businesses.find((one) => one.tenantId === tenantId) ?? only;
    const isEntered = wanted && (await enterOrTell(wanted));
    if (!isEntered && !tenantId) router.replace('/(auth)/businesses');
  }

  const challenge = pending?.challenge;
  return {
    continueFromSession,
    enter,
    enterOrTell,
    finish,
    enteringTenantId,
    mfaChallenge: challenge ?? null,
    /** Only for the account's own challenge. It stays in sight until the next screen is known. */
    mfaSubmit:
      challenge && pending.of === 'account'
        ? async (code: string) =>
            continueFromSession(await accountApi.verifyMfa(challenge.mfaChallengeToken, code))
        : undefined,
    clearMfa: () => setPending(null),
  };
}
