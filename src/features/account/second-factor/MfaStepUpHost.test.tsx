import { act, render } from '@testing-library/react-native';
import { requestStepUpCode } from '@/core/api/apiClient';
import { MfaStepUpHost } from './MfaStepUpHost';

it('lets no request wait for ever: a newer one or the end of the app answers it', async () => {
  const host = render(<MfaStepUpHost />);
  const [first, second] = act(() => [requestStepUpCode(), requestStepUpCode()]);
  expect(await first).toBeNull();
  host.unmount();
  expect(await second).toBeNull();
  expect(await requestStepUpCode()).toBeNull();
});
