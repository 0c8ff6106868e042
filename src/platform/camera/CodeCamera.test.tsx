/*
 * Follows the camera through two failures to start: the first switches from back to front, only
 * the second is reported.
 */
import { fireEvent, render, screen } from '@testing-library/react-native';
import { CodeCamera } from './CodeCamera';

// A plain string serves as the component, so its props can be read and its events fired.
jest.mock('expo-camera', () => ({ CameraView: 'CameraView' }));

it('reads with the front camera where there is no other, and gives up without one', () => {
  const onFailure = jest.fn();
  render(<CodeCamera isTorchOn={false} onFailure={onFailure} />);
  const camera = () => screen.UNSAFE_getByType('CameraView' as never);
  expect(camera().props.facing).toBe('back');
  fireEvent(camera(), 'mountError');
  expect(camera().props.facing).toBe('front');
  expect(onFailure).not.toHaveBeenCalled();
  fireEvent(camera(), 'mountError');
  expect(onFailure).toHaveBeenCalledTimes(1);
});
