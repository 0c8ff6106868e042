import type { AudioService, ClipName } from './types';

const CLIPS: Record<ClipName, string> = {
  new_order: require('../../../assets/sounds/new_order.mp3'),
  waiter_call_notification: require('../../../assets/sounds/waiter_call.mp3'),
  charge_success: require('../../../assets/sounds/charge_success.mp3'),
};

export const audio = {
  createPlayer(clip) {
    const element = new Audio(CLIPS[clip]);
    // The first order must not wait for the network.
    element.preload = 'auto';
    const stop = () => element.pause();
    return {
      play() {
        element.currentTime = 0;
        return element.play();
      },
      stop,
      release: stop,
    };
  },
} satisfies AudioService;
