/*
 * Holds the state of the integrations page: the list of keys, the two writes on them and the
 * secret of a key just rotated. Both writes pass through one `run`, so `isBusy` covers either. A
 * rotation opens `freshSecret` with a null secret, fills it in on success and clears it on
 * failure. The secret lives in this component state alone once the mutation has been reset.
 */
import { useQueryClient } from '@tanstack/react-query';
import { useState } from 'react';
import { errorToast } from '@/core/errors/errorToast';
import { mayBeDone } from '@/core/errors/failedWrite';
import { addToast } from '@/core/notices/addToast';
import { useOneAtATime } from '@/core/timing/useOneAtATime';
import { type ApiKey, isRevoked } from './apiKey';
import { readApiKeys, useApiKeys, useRevokeApiKey, useRotateApiKey } from './apiKeyQueries';

/** A key that was asked for; `secret` is the whole of it, once it is there. */
type FreshSecret = { key: ApiKey; secret: string | null };

export function useIntegrationsPage() {
  const client = useQueryClient();
  const query = useApiKeys();
  const { mutateAsync: issueAnew, reset: forget } = useRotateApiKey();
  const { mutateAsync: revoke } = useRevokeApiKey();
  const { run, isRunning, isAtWork } = useOneAtATime();
  const [freshSecret, setFreshSecret] = useState<FreshSecret | null>(null);

  async function rotate(key: ApiKey) {
    // Set before the request, so that the sheet is up and waiting when the answer comes.
    setFreshSecret({ key, secret: null });
    try {
      const { plaintextKey, ...issued } = await issueAnew(key.id);
      setFreshSecret({ key: issued, secret: plaintextKey });
    } catch (error) {
      // Asks the server's list first; if that read fails too, the kind of error decides. The sheet
      // keeps its spinner until this is settled.
      const mayHaveChanged = (await hasChanged(key).catch(() => false)) || mayBeDone(error);
      setFreshSecret(null);
      addToast(mayHaveChanged ? UNSEEN_KEY : errorToast(error, 'No se pudo rotar la llave'));
    } finally {
      // The mutation's result contains `plaintextKey`; without this reset the hook would hold the
      // whole key after the sheet is gone.
      forget();
    }
  }

  /** A refusal may answer the second sending of something done. */
  async function hasChanged({ id, last4 }: ApiKey) {
    const now = (await readApiKeys(client)).find((key) => key.id === id);
    // Gone, revoked or with other last digits all count as changed: "90ad" before and "17fc" now
    // means that the rotation went through.
    return !now || isRevoked(now) || now.last4 !== last4;
  }

  async function revokeForGood({ id }: ApiKey) {
    try {
      await revoke(id);
      addToast({ title: 'Llave revocada', color: 'success' });
    } catch (error) {
      addToast(errorToast(error, 'No se pudo revocar la llave'));
    }
  }

  return {
    query,
    isBusy: isRunning,
    rotate: (key: ApiKey) => void run(() => rotate(key)),
    revoke: (key: ApiKey) => void run(() => revokeForGood(key)),
    freshSecret,
    /** Drops the key for good. One that is on its way is waited for: nobody could see it later. */
    dismissSecret() {
      if (!isAtWork()) setFreshSecret(null);
    },
  };
}

/**
 * `timeout: 0` is passed because this notice asks the user to act.
 */
const UNSEEN_KEY = {
  title: 'La llave puede haber cambiado',
  description:
    'No nos llegó la llave nueva, y se muestra una sola vez. Si la actual dejó de servir, rotala de nuevo.',
  color: 'warning',
  timeout: 0,
} as const;
