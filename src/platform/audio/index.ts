import { createAudioPlayer, setAudioModeAsync } from 'expo-audio';
import { appState } from '../appState';
import type { AudioService, ClipName, ClipPlayer } from './types';

const CLIPS: Record<ClipName, number> = {
  new_order: require('../../../assets/sounds/new_order.mp3'),
  waiter_call_notification: require('../../../assets/sounds/waiter_call.mp3'),
  charge_success: require('../../../assets/sounds/charge_success.mp3'),
};

function createPlayer(clip: ClipName): ClipPlayer {
  setAudioModeAsync({ playsInSilentMode: true, shouldPlayInBackground: false }).catch(
    () => undefined,
  );
  const player = createAudioPlayer(CLIPS[clip]);
  let lastRequest = 0;
  return {
    async play() {
      lastRequest += 1;
      const request = lastRequest;
      await player.seekTo(0);
      // The audio mode silences what plays when the app leaves, not what starts afterwards.
      if (request === lastRequest && appState.isActive()) player.play();
    },
    stop() {
      lastRequest += 1;
      player.pause();
    },
    release() {
      lastRequest += 1;
      player.remove();
    },
  };
}

export const audio = {
  createPlayer(clip) {
    try {
      return createPlayer(clip);
    } catch {
      return null;
    }
  },
} satisfies AudioService;
