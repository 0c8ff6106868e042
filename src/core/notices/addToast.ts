export type ToastColor = 'success' | 'info' | 'warning' | 'danger';

export type ToastAction = { label: string; onPress: () => void };

export type AddToastOptions = {
  title: string;
  description?: string;
  /** "info" unless told otherwise. */
  color?: ToastColor;
  /** Milliseconds; 0 keeps the notice until it is dismissed. */
  timeout?: number;
  action?: ToastAction;
  /**
   * Whoever goes on to a sheet has to see it there, too: once it was read, as a line between the sheet's buttons.
   * Others wait until the sheet has closed.
   */
  staysInFront?: boolean;
  /** A notice with the key of one on screen takes its place. */
  dedupeKey?: string;
  /**
   * Somebody counts by the first sentence of its description at this moment: it stands above all other
   * notices, and larger.
   */
  isCounted?: boolean;
  /** Told while people charge: beside what somebody counts by, and over a sheet, its title in one line has to do. */
  isRoutine?: boolean;
};

export type ToastAdapter = {
  add: (options: AddToastOptions) => string;
  dismiss?: (id: string) => void;
  isShown?: (id: string) => boolean;
};

let adapter: ToastAdapter | null = null;

/** What draws the notices; start-up installs it. */
export function setToastAdapter(next: ToastAdapter) {
  adapter = next;
}

/** Answers the notice's id, by which it can be dismissed early. */
export const addToast = (options: AddToastOptions) => adapter?.add(options) ?? '';

/** For a notice that is no longer true. */
export const dismissNotice = (id: string) => adapter?.dismiss?.(id);

export const isNoticeShown = (id: string) => adapter?.isShown?.(id) ?? false;
