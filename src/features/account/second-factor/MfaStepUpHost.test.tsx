/*
 * Checks that requests for a step-up code are answered even if nobody types one. They go in
 * through `requestStepUpCode`, which reaches the mounted host by the handler it registered.
 */
import { act, render } from '@testing-library/react-native';
import { requestStepUpCode } from '@/core/api/apiClient';
import '@/core/device/writeBehindStorage';
import { MfaStepUpHost } from './MfaStepUpHost';

it('lets no request wait for ever: a newer one or the end of the app answers it', async () => {
  const host = render(<MfaStepUpHost />);
  const answers: (string | null)[] = [];
  const ask = () => void requestStepUpCode().then((code) => answers.push(code));

  await act(async () => ask());
  expect(answers).toEqual([]);
  // Answers the first request with null and stays open itself until the host unmounts.
  await act(async () => ask());
  expect(answers).toEqual([null]);
  await act(async () => host.unmount());
  expect(answers).toEqual([null, null]);
  // With the handler gone, a request gets null instead of waiting.
  expect(await requestStepUpCode()).toBeNull();
});
