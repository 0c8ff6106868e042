import type { GoogleProfile } from './googleProfile';

/** Of somebody whom the service doesn't know yet, until the screen for newcomers takes it. */
let pending: GoogleProfile | null = null;

export function setPendingGoogleIdToken(profile: GoogleProfile) {
  pending = profile;
}

export function clearPendingGoogleIdToken() {
  pending = null;
}

export function takePendingGoogleProfile(): GoogleProfile | null {
  const profile = pending;
  pending = null;
  return profile;
}
