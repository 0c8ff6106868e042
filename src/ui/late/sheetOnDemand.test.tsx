/*
 * Follows a sheet from a failed load to an open one. `load` rejects once and then brings the
 * component, and each case starts the second attempt its own way: by pressing the retry button, or
 * through `fetchLostCode`.
 */
import { act, fireEvent, render, screen } from '@testing-library/react-native';
import { PhoneFrame } from '#tests/PhoneFrame';
import { fetchLostCode } from '@/platform/screenCode/lateCode';
import { Text } from '../text/Text';
import { sheetOnDemand } from './sheetOnDemand';

type ChargeProps = { total: string; onClose: () => void };
const ChargeSheet = ({ total }: ChargeProps) => <Text>{`Cobrar ${total}`}</Text>;

test.each([
  ['with the button', () => fireEvent.press(screen.getByRole('button', { name: 'Reintentar' }))],
  ['when the line returns', fetchLostCode],
])('a sheet whose code was lost opens %s', async (_how, tryAgain) => {
  const load = jest.fn().mockRejectedValueOnce(new Error('lost')).mockResolvedValue(ChargeSheet);
  const ChargeOnDemand = sheetOnDemand<ChargeProps>(load);
  render(
    <PhoneFrame>
      <ChargeOnDemand total="$4.500" onClose={() => undefined} />
    </PhoneFrame>,
  );
  // The title shows only after the sheet's short patience has run out, so this has to wait for it.
  expect(await screen.findByText('No se pudo abrir')).toBeVisible();
  await act(async () => tryAgain());
  expect(await screen.findByText('Cobrar $4.500')).toBeVisible();
  // One lost load and one repeated.
  expect(load).toHaveBeenCalledTimes(2);
});
