/** Of somebody whose e-mail is being verified, only in memory and only as long as that takes. */
let pending: { email: string; password: string } | null = null;

export function setPendingPassword(email: string, password: string) {
  pending = { email, password };
}

export function clearPendingPassword() {
  pending = null;
}

export const pendingPasswordOf = (email: string): string | null =>
  pending?.email === email ? pending.password : null;
