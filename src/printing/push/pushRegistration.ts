import { create } from 'zustand';
import { apiClient } from '@/core/api/apiClient';
import { env } from '@/core/config/env';
import { httpStatusOf } from '@/core/errors/httpStatus';
import { keyValueStore } from '@/platform/keyValueStore';
import { pushNotifications } from '@/platform/pushNotifications';
import type { PushNotifications } from '@/platform/pushNotifications/types';
import { printFailureText } from '../printFailureText';

const STORAGE_KEY = 'kova.pushRegistration.v1';
/** Signing out waits for it. */
const REVOKE_TIMEOUT_MS = 5_000;

type PushStatus = 'idle' | 'registered' | 'denied' | 'error' | 'unavailable' | 'unsupported';

type PushState = { readonly status: PushStatus; readonly error: string | null };

/** What the server knows of this device. */
type PushRegistration = { token: string; userId: string; branchId: string };

const store = create<PushState>()(() => ({ status: 'idle', error: null }));

export const usePushState = (): PushState => store();

function settle(status: PushStatus, error: string | null = null): boolean {
  store.setState({ status, error });
  return status === 'registered';
}

/** Lets the server wake this device for new orders. Answers whether it may. */
export async function ensureDeviceRegisteredForPush(
  owner: Omit<PushRegistration, 'token'>,
): Promise<boolean> {
  if (!pushNotifications) return settle('unsupported');
  const { status } = store.getState();
  // The other answers hold until the app starts anew or the user leaves the business.
  if (!['idle', 'error', 'registered'].includes(status)) return false;

  let token: string | null;
  try {
    token = await askForToken(pushNotifications);
  } catch (error) {
    return settle('error', printFailureText(error));
  }
  if (!token) return settle('denied');

  const registration = { ...owner, token };
  if (status === 'registered' && isSame(await readRegistration(), registration)) return true;
  try {
    await register(registration, pushNotifications);
  } catch (error) {
    return [404, 501].includes(Number(httpStatusOf(error)))
      ? settle('unavailable', 'El servidor todavía no soporta el aviso por push.')
      : settle('error', printFailureText(error));
  }
  await keyValueStore.setItem(STORAGE_KEY, JSON.stringify(registration)).catch(() => undefined);
  return settle('registered');
}

async function askForToken({ getToken }: PushNotifications) {
  const { pushProjectId } = env;
  if (!pushProjectId) throw new Error('La app se compiló sin el id del proyecto de avisos push.');
  return getToken(pushProjectId);
}

const register = (
  { token, branchId }: PushRegistration,
  { service, deviceInfo }: PushNotifications,
) =>
  apiClient.post('push-notifications/register', {
    json: { platform: service, token, deviceInfo: { ...deviceInfo(), branchId } },
  });

const isSame = (last: PushRegistration | null, next: PushRegistration) =>
  last?.token === next.token && last.userId === next.userId && last.branchId === next.branchId;

async function readRegistration(): Promise<PushRegistration | null> {
  try {
    return JSON.parse((await keyValueStore.getItem(STORAGE_KEY)) ?? 'null');
  } catch {
    return null;
  }
}

/** For signing out, while the user's tokens are still there. */
export async function revokePushToken(): Promise<void> {
  const last = await readRegistration();
  await keyValueStore.removeItem(STORAGE_KEY).catch(() => undefined);
  settle('idle');
  if (!last?.token) return;
  await apiClient
    .delete('push-notifications/revoke', {
      json: { token: last.token },
      timeout: REVOKE_TIMEOUT_MS,
    })
    .catch(() => undefined);
}
