import { CLIPS } from './clips';
import type { AudioService } from './types';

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
