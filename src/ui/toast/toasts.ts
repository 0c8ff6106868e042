import { create } from 'zustand';
import { steadyNow } from '@/core/dates/deviceClock';
import type { AddToastOptions, ToastAction, ToastColor } from '@/core/notices/addToast';
import { currentJob, isSameJob, type Job } from './jobs';

export type Toast = {
  readonly id: string;
  readonly color: ToastColor;
  readonly title: string;
  /** Milliseconds; 0 or less keeps the toast until it is dismissed. */
  readonly timeout: number;
  /** When its time began, by `steadyNow`. */
  readonly since: number;
  readonly description?: string;
  readonly action?: ToastAction;
  readonly dedupeKey?: string;
  readonly isCounted?: boolean;
  readonly isRoutine?: boolean;
  readonly staysInFront?: boolean;
  /** Of a failure that is told in passing: what it was the answer to. */
  readonly answers?: Job;
  /** It stays until somebody dismisses it, and has been there for long enough to be read. */
  readonly isRead?: true;
  /** It plays its exit. */
  readonly leaving?: true;
};

const TOAST_TIMEOUT_MS: Record<ToastColor, number> = {
  success: 2600,
  info: 3200,
  warning: 4500,
  danger: 6000,
};
/** Leaving toasts don't count. */
const MAX_TOASTS = 3;
/** When a toast goes at the latest, should its card not report the end of its exit. */
const TOAST_EXIT_MS = 600;
/** The second of two quick taps takes nothing back that nobody has read. */
const SECOND_TAP_MS = 450;

const useStore = create<{ toasts: readonly Toast[] }>(() => ({ toasts: [] }));
const timers = new Map<string, ReturnType<typeof setTimeout>>();
let count = 0;

/** Those that there is room for: the change that somebody counts out, then the others, newest first. */
export const useToasts = () => inView(useStore(({ toasts }) => toasts));

function inView(toasts: readonly Toast[]) {
  let live = 0;
  return toasts.filter(({ leaving }) => leaving || ++live <= MAX_TOASTS);
}

/**
 * Where there is room for one: what went wrong, the change that somebody is still counting out, or the latest.
 * A failure that stays until it is dismissed can wait for the change.
 */
export const mostUrgent = (toasts: readonly Toast[]) =>
  toasts.find(({ color, leaving, timeout }) => isFailure(color) && !leaving && timeout > 0) ??
  toasts.find(({ isCounted, leaving }) => isCounted && !leaving) ??
  toasts.find(({ color, leaving }) => isFailure(color) && !leaving) ??
  // The last one plays its exit first; a change that is on its way out lets the next one through.
  toasts.find(({ isCounted }) => !isCounted) ??
  toasts[0];

const current = () => useStore.getState().toasts;

const publish = (toasts: readonly Toast[]) => useStore.setState({ toasts });

function stopTimer(id: string) {
  clearTimeout(timers.get(id));
  timers.delete(id);
}

function startTimer(id: string, delay: number, then: (id: string) => void) {
  const timer = setTimeout(() => {
    timers.delete(id);
    then(id);
  }, delay);
  timers.set(id, timer);
}

function newToast({ title, color = 'info', timeout, ...extras }: AddToastOptions): Toast {
  const { description, action, dedupeKey, isCounted, isRoutine, staysInFront } = extras;
  const job = timeout === undefined && isFailure(color) ? currentJob() : null;
  const since = steadyNow();
  return {
    id: `t${++count}`,
    color,
    title,
    timeout: timeout ?? TOAST_TIMEOUT_MS[color],
    since,
    ...(description && { description }),
    ...(action && { action: doneOnce(action) }),
    ...(dedupeKey && { dedupeKey }),
    ...(isCounted && { isCounted }),
    ...(isRoutine && { isRoutine }),
    ...(staysInFront && { staysInFront }),
    ...(job && { answers: job }),
  };
}

export const isFailure = (color: ToastColor) => color === 'danger' || color === 'warning';

/** Two quick taps on "Deshacer" would undo what was just undone. */
function doneOnce({ label, onPress }: ToastAction): ToastAction {
  let isDone = false;
  return {
    label,
    onPress() {
      if (isDone) return;
      isDone = true;
      onPress();
    },
  };
}

/**
 * The new toast on top, or right below the change. Of those that are too many, only what stays until somebody dismisses
 * it comes back: it asks for something, and a passing one must not end that.
 */
function insert(toast: Toast, toasts: readonly Toast[]) {
  const above = toast.isCounted ? [] : toasts.filter(({ isCounted }) => isCounted);
  const below = toasts.filter((other) => !above.includes(other));
  const all = [...above, toast, ...below];
  const seen = inView(all);
  return all.filter((one) => one.timeout <= 0 || seen.includes(one));
}

/** Draws what the app raises with `addToast`. */
export function showToast(input: AddToastOptions) {
  const toast = newToast(input);
  const replaced = toast.dedupeKey
    ? current().find(({ dedupeKey, leaving }) => dedupeKey === toast.dedupeKey && !leaving)
    : undefined;
  if (replaced) {
    stopTimer(replaced.id);
    const others = current().filter((other) => other !== replaced);
    publish(
      toast.isCounted === replaced.isCounted && inView(current()).includes(replaced)
        ? current().map((other) => (other === replaced ? toast : other))
        : insert(toast, others),
    );
  } else {
    publish(insert(toast, current()));
  }
  if (toast.timeout > 0) startTimer(toast.id, toast.timeout, dismissToast);
  return toast.id;
}

export const markRead = (id: string) =>
  publish(current().map((toast) => (toast.id === id ? { ...toast, isRead: true } : toast)));

export const isShown = (id: string) => current().some((toast) => toast.id === id && !toast.leaving);

/** Starts a toast's exit. */
export function dismissToast(id: string) {
  const toast = current().find((other) => other.id === id);
  if (!toast || toast.leaving) return;
  stopTimer(id);
  publish(current().map((other) => (other === toast ? { ...toast, leaving: true } : other)));
  startTimer(id, TOAST_EXIT_MS, removeToast);
}

/**
 * Ends what asks for nothing. Failures and what can be undone keep their time, and so does the change that is counted
 * out, unless it takes the place of what has to stay in front.
 */
export function dismissRead() {
  const keepsChange = !current().some(({ staysInFront }) => staysInFront);
  for (const { id, color, action, isCounted } of current()) {
    if (!isFailure(color) && !action && !(isCounted && keepsChange)) dismissToast(id);
  }
}

/** Ends what would stay until it is dismissed, before somebody else reads it. */
export function dismissLasting() {
  for (const { id, timeout } of current()) if (timeout <= 0) dismissToast(id);
}

/** Somebody tries again: how it went before must not stand beside how it goes now. */
export function takeBackFailures(job: Job) {
  for (const { id, answers, since } of current()) {
    if (!answers || steadyNow() - since < SECOND_TAP_MS) continue;
    if (isSameJob(answers, job)) dismissToast(id);
  }
}

export function removeToast(id: string) {
  stopTimer(id);
  if (current().some((toast) => toast.id === id)) {
    publish(current().filter((toast) => toast.id !== id));
  }
}

export function clearToasts() {
  for (const timer of timers.values()) clearTimeout(timer);
  timers.clear();
  publish([]);
}
