/*
 * Holds one zustand store for the whole app with what the station is doing, and the functions that
 * write to it. The station's code writes from outside React, and a component that uses the hook is
 * drawn again with each change. A setter merges its own fields over the others, so a change of
 * phase keeps the count and the last problem until a reset.
 */
import { create } from 'zustand';
import { formatDateTime } from '@/core/dates/dates';
import { serviceNow } from '@/core/dates/serviceClock';

export type ListenerStatus = {
  readonly phase: 'off' | 'listening' | 'draining';
  /** The station goes on while the app is in the background. */
  readonly serviceRunning: boolean;
  readonly socketConnected: boolean;
  readonly printedCount: number;
  readonly lastPrintedLabel: string | null;
  readonly lastPrintedAt: number | null;
  readonly lastError: string | null;
  readonly lastErrorAt: number | null;
};

const INITIAL: ListenerStatus = {
  phase: 'off',
  serviceRunning: false,
  socketConnected: false,
  printedCount: 0,
  lastPrintedLabel: null,
  lastPrintedAt: null,
  lastError: null,
  lastErrorAt: null,
};

const store = create<ListenerStatus>()(() => INITIAL);

export const useListenerStatus = (): ListenerStatus => store();

export const setListenerPhase = (phase: ListenerStatus['phase']) => store.setState({ phase });

export const setServiceRunning = (serviceRunning: boolean) => store.setState({ serviceRunning });

export const setSocketConnected = (socketConnected: boolean) => store.setState({ socketConnected });

/**
 * Counts inside the updater, from the state at that moment, so two papers reported one right after
 * the other count as two.
 */
export const recordListenerPrinted = (label: string, time = serviceNow()) =>
  store.setState(({ printedCount }) => ({
    printedCount: printedCount + 1,
    lastPrintedLabel: label,
    lastPrintedAt: time,
  }));

export const recordListenerError = (text: string, time = serviceNow()) =>
  store.setState({ lastError: text, lastErrorAt: time });

/** It stays on the screen after all is well again, so people have to see how old it is. */
export const lastProblem = ({ lastError, lastErrorAt }: ListenerStatus): string | null =>
  lastError && lastErrorAt ? `${lastError} · ${formatDateTime(lastErrorAt)}` : null;

/**
 * INITIAL names every field, so the merge leaves nothing of the former run.
 */
export const resetListenerStatus = () => store.setState(INITIAL);
