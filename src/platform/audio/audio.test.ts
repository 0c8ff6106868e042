import { audio } from '.';

const mockSeeks: (() => void)[] = [];
const mockPlayer = {
  seekTo: () => new Promise<void>((resolve) => mockSeeks.push(resolve)),
  play: jest.fn(),
  pause: jest.fn(),
  remove: jest.fn(),
};
jest.mock('expo-audio', () => ({
  setAudioModeAsync: () => Promise.reject(new Error('Not here')),
  createAudioPlayer: () => mockPlayer,
}));
jest.mock('../appState', () => ({ appState: { isActive: () => true } }));

it('stays silent when it is stopped while the clip still rewinds', async () => {
  const player = audio.createPlayer('new_order');
  const stopped = player?.play();
  player?.stop();
  const heard = player?.play();
  for (const finish of mockSeeks) finish();
  await Promise.all([stopped, heard]);
  expect(mockPlayer.play).toHaveBeenCalledTimes(1);
});
