import type { ComponentType } from 'react';

/*
 * What start-up calls of services that have no module yet. An entry does nothing until its module
 * exists; then its users import it from there and the entry goes.
 */

const nothing = () => undefined;

export const connectSocket: () => void = nothing;
export const disconnectSocket: () => void = nothing;
export const updateSocketToken: (accessToken: string) => void = nothing;
/** Where no socket exists, none is missing. */
export const isSocketConnected: () => boolean = () => true;
export const setupSocketErrorHandlers: (onAuthError: () => void) => void = nothing;

export type SocketRecovery = 'refreshed' | 'auth-failed' | 'transient';

export const createSocketRecoveryManager: (recover: () => Promise<SocketRecovery>) => {
  trigger: () => void;
  dispose: () => void;
} = () => ({ trigger: nothing, dispose: nothing });

export const startForegroundSocketRecovery: (options: {
  isSocketConnected: () => boolean;
  onRecoverNeeded: () => void;
}) => () => void = () => nothing;

export const setQrDevOrigin: (storefrontOrigin: string) => void = nothing;
export const preparePrinters: () => void = nothing;
export const prepareBackgroundPrinting: () => void = nothing;
export const forgetActiveTill: () => void = nothing;

/** Listen and ring for as long as somebody is signed in, whatever screen is open. */
export const SignedInServices: ComponentType = () => null;
