/** Those that also belong to a notification are named in the app's configuration, too. */
export const CLIPS = {
  new_order: require('../../../assets/sounds/new_order.mp3'),
  waiter_call_notification: require('../../../assets/sounds/waiter_call.mp3'),
  charge_success: require('../../../assets/sounds/charge_success.mp3'),
};

export type ClipName = keyof typeof CLIPS;
