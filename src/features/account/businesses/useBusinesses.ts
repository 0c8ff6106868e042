import { useMutation } from '@tanstack/react-query';
import { useState } from 'react';
import { accountApi } from '@/core/api/accountApi';
import { queryClient } from '@/core/cache/queryClient';
import { accountKeys, useAccountMe } from '@/core/session/accountProfile';
import { useHasAccountSession } from '@/core/session/accountTokenStore';
import { endAccountSession } from '@/core/session/signOut';
import { isInviteCode, normalizeInviteCode } from '../rules/inviteCode';
import { accountErrorText } from '../rules/signInErrors';
import { useAccountEntry } from '../useAccountEntry';
import { openBusinessOnce } from './openBusinessOnce';
import { useAccountPhone } from './useAccountPhone';

export type Panel = 'none' | 'create' | 'join';

const textOf = (error: Error | null) => error && accountErrorText(error);

/** When the answer was lost, the business may be there all the same. */
const readAccountAgain = () => queryClient.invalidateQueries({ queryKey: accountKeys.me });

export function useBusinesses(initialCode = '') {
  const me = useAccountMe(useHasAccountSession());
  const entry = useAccountEntry();
  const [panel, setPanel] = useState<Panel>(initialCode ? 'join' : 'none');
  const [name, setName] = useState('');
  const [code, setCode] = useState(() => normalizeInviteCode(initialCode));
  const accountPhone = useAccountPhone();

  const entering = useMutation({ mutationFn: entry.enter });
  const creating = useMutation({
    async mutationFn() {
      const opened = await openBusinessOnce(name.trim());
      if (!('tenantId' in opened)) return entry.finish(opened);
      // Should entering fail, the business is opened from the list, not created again.
      setPanel('none');
      void readAccountAgain();
      await entry.enterOrTell(opened);
    },
    onError: readAccountAgain,
  });
  const joining = useMutation({
    mutationFn: async () => entry.finish(await accountApi.join(code)),
    onError: readAccountAgain,
  });

  const busy = entering.isPending || creating.isPending || joining.isPending;
  const canCreate = name.trim().length >= 2 && !busy;
  const canJoin = isInviteCode(code) && !busy;

  return {
    me,
    entry,
    busy,
    needsPhone: me.data?.account.needsPhone ?? false,
    panel,
    openPanel(next: Panel) {
      creating.reset();
      joining.reset();
      setPanel(next);
    },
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
