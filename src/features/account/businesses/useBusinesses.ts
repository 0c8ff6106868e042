/*
 * Gathers the state of the screen where an account enters, creates or joins a business. Creating
 * and joining both end in `goOn`, which either finishes with the session received or enters the
 * business found in its place. The three mutations share one `busy` flag, so none starts from here
 * while another runs.
 */
import { useMutation } from '@tanstack/react-query';
import { useState } from 'react';
import type { AccountBusiness } from '@/core/api/accountApi';
import { queryClient } from '@/core/cache/queryClient';
import { accountKeys, useAccountMe } from '@/core/session/accountProfile';
import { useHasAccountSession } from '@/core/session/accountTokenStore';
import { endAccountSession } from '@/core/session/signOut';
import type { BusinessSession } from '@/core/session/types';
import { isInviteCode, normalizeInviteCode } from '../rules/inviteCode';
import { accountErrorText } from '../rules/signInErrors';
import { useAccountEntry } from '../useAccountEntry';
import { joinBusinessOnce } from './joinBusinessOnce';
import { openBusinessOnce } from './openBusinessOnce';
import { useAccountPhone } from './useAccountPhone';

export type Panel = 'none' | 'create' | 'join';

const textOf = (error: Error | null) => error && accountErrorText(error);

/** When the answer was lost, the business may be there all the same. */
const readAccountAgain = () => queryClient.invalidateQueries({ queryKey: accountKeys.me });

/**
 * `initialCode` counts on the first render only: it opens the join panel and fills in the code. A
 * later change of the argument has no effect.
 */
export function useBusinesses(initialCode = '') {
  const me = useAccountMe(useHasAccountSession());
  const entry = useAccountEntry();
  const [panel, setPanel] = useState<Panel>(initialCode ? 'join' : 'none');
  const [name, setName] = useState('');
  const [code, setCode] = useState(() => normalizeInviteCode(initialCode));
  const accountPhone = useAccountPhone();

  const entering = useMutation({ mutationFn: entry.enter });
  /** A business without a session is one whose answer was lost. */
  async function goOn(answer: BusinessSession | AccountBusiness) {
    // A session has no `tenantId`, and that is how the two kinds of answer are told apart.
    if (!('tenantId' in answer)) return entry.finish(answer);
    // Should entering fail, it is opened from the list, not created or joined again.
    setPanel('none');
    // Not awaited, so entering the business doesn't wait for the list to be read again.
    void readAccountAgain();
    await entry.enterOrTell(answer);
  }
  const creating = useMutation({
    // `goOn` is part of the mutation, so `creating` stays pending until the business is entered,
    // not just created. The name is trimmed here because it also serves as the key and the
    // comparison in `openBusinessOnce`.
    mutationFn: async () => goOn(await openBusinessOnce(name.trim())),
    onError: readAccountAgain,
  });
  const joining = useMutation({
    mutationFn: async () => goOn(await joinBusinessOnce(code)),
    onError: readAccountAgain,
  });

  const busy = entering.isPending || creating.isPending || joining.isPending;
  // Spaces around the name don't count: " A " has a length of 1 and is refused, while " Al " has 2
  // and passes.
  const canCreate = name.trim().length >= 2 && !busy;
  const canJoin = isInviteCode(code) && !busy;

  return {
    me,
    entry,
    busy,
    needsPhone: me.data?.account.needsPhone ?? false,
    panel,
    // Resets both mutations so that an error from an earlier attempt doesn't show up in the panel
    // being opened.
    openPanel(next: Panel) {
      creating.reset();
      joining.reset();
      setPanel(next);
    },
    // The guard is repeated in the action, so a tap that arrives while something is pending is
    // dropped.
    enter: (tenantId: string) => !busy && entering.mutate(tenantId),
    enteringTenantId: entry.enteringTenantId,
    enterError: textOf(entering.error),
    name,
    setName,
    canCreate,
    submitCreate: () => canCreate && creating.mutate(),
    creating: creating.isPending,
    createError: textOf(creating.error),
    code,
    setCode(text: string) {
      setCode(normalizeInviteCode(text));
      // Editing the code clears the error about the previous one. The check for an error leaves a
      // pending join untouched.
      if (joining.isError) joining.reset();
    },
    canJoin,
    submitJoin: () => canJoin && joining.mutate(),
    joining: joining.isPending,
    joinError: textOf(joining.error),
    ...accountPhone,
    /** The screen's guard then leads to the sign-in. */
    signOut: () => void endAccountSession(),
  };
}

export type BusinessesState = ReturnType<typeof useBusinesses>;
