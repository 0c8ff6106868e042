export type GoogleAccount = {
  email: string;
  /** Proves to a server who the person is. */
  idToken: string | null;
  name: string | null;
  givenName: string | null;
  familyName: string | null;
};

type GoogleClientIds = { webClientId: string; iosClientId?: string };

export type GoogleSignInService = {
  /** False in a browser and where the app was built without the native service. */
  isPresent: boolean;
  /** Lets the person choose an account; null when none was chosen. */
  chooseAccount: (clientIds: GoogleClientIds) => Promise<GoogleAccount | null>;
};
