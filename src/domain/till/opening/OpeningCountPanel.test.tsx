import '@/core/device/writeBehindStorage';
import { fireEvent, render, screen } from '@testing-library/react-native';
import { PhoneFrame } from '#tests/PhoneFrame';
import { hasUnsavedWork } from '@/ui/sheet/unsavedWork';
import { OpeningCountPanel } from './OpeningCountPanel';
import type { OpeningCountForm } from './useOpeningCountForm';

it('what was counted counts as work, so that it outlives the end of a session', () => {
  const form = {
    canCount: true,
    items: [{ inventoryItemId: 'machas', name: 'Machas', unit: 'kg', expectedQuantity: '2' }],
    values: {},
    setValue: () => undefined,
    missing: 1,
  } as unknown as OpeningCountForm;
  render(<OpeningCountPanel form={form} />, { wrapper: PhoneFrame });
  expect(hasUnsavedWork()).toBe(false);
  fireEvent.changeText(screen.getByLabelText('Machas (kg)'), '3');
  expect(hasUnsavedWork()).toBe(true);
});
