export type NotificationChannel = {
  id: string;
  name: string;
  description: string;
  importance: 'high' | 'max';
  /** A file among the sounds that are built into the app. */
  sound: string;
  /** In milliseconds: a wait, then vibration and pause by turns. */
  vibrationPattern: number[];
};

export type PushNotifications = {
  /** The service that issues the tokens. */
  service: string;
  /** Asks for the permission while the system lets it. Null without it. */
  getToken: (projectId: string) => Promise<string | null>;
  /** Ends the token, and with it all that is sent to it. Rejects without a network. */
  endToken: () => Promise<void>;
  deviceInfo: () => { os: string; osVersion: string; model: string | null };
  /**
   * Calls `handle` with each message that arrives. The system may start the app for one, so this has to
   * be called while the app's code loads; nothing is drawn then.
   */
  onMessage: (taskName: string, handle: (message: unknown) => Promise<void>) => void;
  /** People may change a channel afterwards, the app can't: another sound needs another id. */
  createChannels: (channels: readonly NotificationChannel[]) => Promise<void>;
};
