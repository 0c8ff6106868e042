/*
 * Renders the chips through the three moments of a load and compares how many buttons there are,
 * which shows whether a chip came or went.
 */
import '@/core/device/writeBehindStorage';
import { render, screen } from '@testing-library/react-native';
import { OrderChannelChips } from './OrderChannelChips';

const none = { ALL: 0, POS: 0, ONLINE: 0, QR: 0, KIOSK: 0 };

it("chips of web orders stay where they are when the till's own sales answer", () => {
  const chips = (counts: Partial<typeof none>, isLoading: boolean) => (
    <OrderChannelChips
      counts={{ ...none, ...counts }}
      active="ALL"
      isLoading={isLoading}
      onSelect={jest.fn()}
    />
  );
  const names = () =>
    screen.getAllByRole('button').map(({ props }) => String(props.accessibilityLabel));
  render(chips({ ALL: 2, ONLINE: 2 }, true));
  const early = names();
  screen.rerender(chips({ ALL: 5, ONLINE: 2, POS: 3 }, false));
  expect(names()).toHaveLength(early.length);
  screen.rerender(chips({ ALL: 2, ONLINE: 2 }, false));
  expect(names()).toHaveLength(early.length - 1);
});
