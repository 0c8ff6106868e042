import { create } from 'zustand';
import { apiClient } from '@/core/api/apiClient';
import { env } from '@/core/config/env';
import { httpStatusOf } from '@/core/errors/httpStatus';
import { keyValueStore } from '@/platform/keyValueStore';
import { oneAfterAnother } from '@/platform/keyValueStore/oneAfterAnother';
import { network } from '@/platform/network';
import { pushNotifications } from '@/platform/pushNotifications';
import type { PushNotifications } from '@/platform/pushNotifications/types';
import { printFailureText } from '../printFailureText';

const STORAGE_KEY = 'kova.pushRegistration.v1';
/** Signing out waits for it. */
const REVOKE_TIMEOUT_MS = 5_000;

type PushStatus = 'idle' | 'registered' | 'denied' | 'error' | 'unavailable' | 'unsupported';

type PushState = { readonly status: PushStatus; readonly error: string | null };

/** What the server knows of this device. */
type PushRegistration = {
  token: string;
  userId: string;
  branchId: string;
  /** Whoever it was for has signed out, and the server doesn't know yet. */
  isOver?: boolean;
};

/** A token must not end after it was registered anew. */
const inTurn = <Answer>(step: () => Promise<Answer>) => oneAfterAnother('push-registration', step);

const store = create<PushState>()(() => ({ status: 'idle', error: null }));

export const usePushState = (): PushState => store();

function settle(status: PushStatus, error: string | null = null): boolean {
  store.setState({ status, error });
  return status === 'registered';
}

/** Lets the server wake this device for new orders. Answers whether it may. */
export const ensureDeviceRegisteredForPush = (
  owner: Pick<PushRegistration, 'userId' | 'branchId'>,
): Promise<boolean> => inTurn(() => ensureRegistered(owner));

async function ensureRegistered(
  owner: Pick<PushRegistration, 'userId' | 'branchId'>,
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
  await remember(registration);
  return settle('registered');
}

const remember = (registration: PushRegistration) =>
  keyValueStore.setItem(STORAGE_KEY, JSON.stringify(registration)).catch(() => undefined);

const forget = () => keyValueStore.removeItem(STORAGE_KEY).catch(() => undefined);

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
  !last?.isOver &&
  last?.token === next.token &&
  last.userId === next.userId &&
  last.branchId === next.branchId;

async function readRegistration(): Promise<PushRegistration | null> {
  try {
    return JSON.parse((await keyValueStore.getItem(STORAGE_KEY)) ?? 'null');
  } catch {
    return null;
  }
}

/** For signing out, while the user's tokens are still there. */
export async function revokePushToken(): Promise<void> {
  settle('idle');
  const last = await readRegistration();
  if (!last?.token) return forget();
  await remember({ ...last, isOver: true });
  const json = { token: last.token };
  try {
    await apiClient.delete('push-notifications/revoke', { json, timeout: REVOKE_TIMEOUT_MS });
    await forget();
  } catch {
    void endLeftToken();
  }
}

/** For start-up: ends what a sign-out without a network has left, as soon as there is one. */
export const endLeftTokenOnline = () =>
  network.subscribe(({ isConnected }) => isConnected && void endLeftToken());

/** For the end of a session that nobody signed out of, and whose tokens can't revoke anything. */
export const leavePushToken = () =>
  inTurn(async () => {
    const last = await readRegistration();
    if (last) await endToken({ ...last, isOver: true });
  });

const endLeftToken = () =>
  inTurn(async () => {
    const last = await readRegistration();
    if (last?.isOver) await endToken(last);
  });

/** The device can give its token up by itself, and tries again later when it can't now. */
async function endToken(registration: PushRegistration) {
  await remember(registration);
  await pushNotifications?.endToken().then(forget, () => undefined);
}
