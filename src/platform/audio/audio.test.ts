/*
 * Checks that a player keeps silent after a stop or when the app leaves, with the audio library
 * and the app state mocked. Rewinding finishes only when the test says so, which opens the gap in
 * which a stop can come.
 */
import { audio } from '.';

const mockSeeks: (() => void)[] = [];
const mockPlayer = {
  seekTo: () => new Promise<void>((resolve) => mockSeeks.push(resolve)),
  play: jest.fn(),
  pause: jest.fn(),
};
jest.mock('expo-audio', () => ({
  // Failing to set the audio mode must not keep a clip from playing.
  setAudioModeAsync: () => Promise.reject(new Error('Not here')),
  createAudioPlayer: () => mockPlayer,
}));
let mockLeaveApp = () => {};
jest.mock('../appState', () => ({
  appState: {
    isActive: () => true,
    subscribe: (listener: (isActive: boolean) => void) => {
      mockLeaveApp = () => listener(false);
      return jest.fn();
    },
  },
}));

it('stays silent when it is stopped while the clip still rewinds', async () => {
  const player = audio.createPlayer('new_order');
  const stopped = player?.play();
  player?.stop();
  const heard = player?.play();
  for (const finish of mockSeeks) finish();
  await Promise.all([stopped, heard]);
  // The first play is request 1, the stop makes it 2 and the second play 3, so only the last still
  // matches after rewinding.
  expect(mockPlayer.play).toHaveBeenCalledTimes(1);
});

it('falls silent when the app leaves the screen', () => {
  // Both tests share this player, and the first has already paused it.
  mockPlayer.pause.mockClear();
  audio.createPlayer('new_order');
  mockLeaveApp();
  expect(mockPlayer.pause).toHaveBeenCalledTimes(1);
});
