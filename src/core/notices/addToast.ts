export type ToastAction = { label: string; onPress: () => void };

export type AddToastOptions = {
  title?: string;
  description?: string;
  /** "danger", "success", "warning", "info" or "default". */
  color?: string;
  /** The same vocabulary; it wins over `color`. */
  variant?: string;
  /** Milliseconds; 0 keeps the notice until it is dismissed. */
  timeout?: number;
  action?: ToastAction;
  /** A notice with the key of one on screen takes its place. */
  dedupeKey?: string;
};

export type ToastAdapter = { add: (options: AddToastOptions) => string };

let adapter: ToastAdapter | null = null;

export function setToastAdapter(next: ToastAdapter) {
  adapter = next;
}

export function addToast(options: AddToastOptions) {
  adapter?.add(options);
}
