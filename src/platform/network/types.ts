/** Null stands for "not known yet". */
export type NetworkState = {
  isConnected: boolean | null;
  isInternetReachable: boolean | null;
};

export type NetworkMonitor = {
  /** The last report. It is only kept up to date while somebody has subscribed. */
  getState: () => NetworkState;
  /** Reports the present state soon after the call, and from then on every change. */
  subscribe: (listener: (state: NetworkState) => void) => () => void;
};
