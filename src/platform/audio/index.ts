import { createAudioPlayer, setAudioModeAsync } from 'expo-audio';
import { appState } from '../appState';
import { CLIPS, type ClipName } from './clips';
import type { AudioService, ClipPlayer } from './types';

const AUDIO_MODE = {
  playsInSilentMode: true,
  // Otherwise the music of the device pauses for each sound.
  interruptionMode: 'mixWithOthers',
  // The library would only pause what plays when the app leaves, and let it go on at the return, whoever
  // stopped it meanwhile.
  shouldPlayInBackground: true,
} as const;

function createPlayer(clip: ClipName): ClipPlayer {
  setAudioModeAsync(AUDIO_MODE).catch(() => undefined);
  const player = createAudioPlayer(CLIPS[clip]);
  let lastRequest = 0;
  function stop() {
    lastRequest += 1;
    player.pause();
  }
  const stopListening = appState.subscribe((isActive) => !isActive && stop());
  return {
    async play() {
      lastRequest += 1;
      const request = lastRequest;
      await player.seekTo(0);
      if (request === lastRequest && appState.isActive()) player.play();
    },
    stop,
    release() {
      stopListening();
      stop();
      // The first takes it off the library's list, the second frees it.
      player.remove();
      player.release();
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
