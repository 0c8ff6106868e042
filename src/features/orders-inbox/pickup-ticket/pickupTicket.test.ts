/*
 * Checks what an online order is called and what its pickup slip shows on paper. The printing test
 * uses one hook through three attempts: one that prints, one with an order that gets no code, and
 * one without a printer. Papers and toasts add up across them, so the order of the attempts
 * matters.
 */
import '@/core/device/writeBehindStorage';
import { act, renderHook } from '@testing-library/react-native';
import { pairTestPrinters } from '#tests/paper/pairTestPrinters';
import { startTestShift } from '#tests/startTestShift';
import { setToastAdapter } from '@/core/notices/addToast';
import { onlineOrderLabel } from '@/domain/orders/online/onlineOrderLabel';
import type { OnlineOrder } from '@/domain/orders/online/types';
import { usePrintPickupQr } from './usePrintPickupQr';

const ID = '7d9f2f0e-5b1c-4a55-9d1e-0c8b7a6f5e4d';

/**
 * The item's note and prices are there to prove that they stay off the paper. Without a short
 * code, the customer's name becomes the label.
 */
const ORDER = {
  id: ID,
  shortCode: null,
  customerName: 'Rosa',
  diningMode: 'TAKEAWAY',
  status: 'PAID',
  items: [
    {
      id: 'item',
      productNameSnapshot: 'Barros Luco',
      variantNameSnapshot: null,
      quantity: 2,
      unitPrice: '7900.00',
      lineTotal: '15800.00',
      notes: 'llamar a la casa',
    },
  ],
} as Partial<OnlineOrder> as OnlineOrder;

// The short code wins over the name, and without either the phone serves. With nothing else, the
// first eight characters of the id are used.
it.each([
  [{ shortCode: 'A7', customerName: 'Rosa' }, 'A7'],
  [{ customerPhone: '+56 9 1234 5678' }, '+56 9 1234 5678'],
  [{}, '#7d9f2f0e'],
])('calls the order of %j "%s"', (order, label) => {
  expect(onlineOrderLabel({ id: ID, ...order })).toBe(label);
});

it('prints the code without prices, and only on this device', async () => {
  const toasts: (string | undefined)[] = [];
  setToastAdapter({ add: ({ title }) => String(toasts.push(title)) });
  const shift = await startTestShift();
  const { papers } = pairTestPrinters({});
  const { result } = renderHook(() => usePrintPickupQr(), { wrapper: shift.wrapper });
  await act(() => result.current.print(ORDER));
  const [paper = ''] = papers;
  expect(paper).toContain(`<${ID.replaceAll('-', '')}>`);
  // The s flag lets the dot cross line breaks, as the name and the dish stand on different lines.
  expect(paper).toMatch(/Rosa.*Barros Luco/s);
  expect(paper).not.toMatch(/\$|total|llamar/i);

  await act(() => result.current.print({ ...ORDER, diningMode: 'DINE_IN' }));
  // Pairs anew, this time without a printer that could take the slip.
  pairTestPrinters();
  await act(() => result.current.print(ORDER));
  expect(toasts).toEqual([
    'Este pedido no tiene un QR de retiro disponible',
    'El QR de retiro necesita una impresora térmica',
  ]);
  // Still the one from the first attempt: neither warning let anything through to the printer.
  expect(papers).toHaveLength(1);
  // No job was left with the server, where another device could have printed it.
  expect(shift.demo.state.printJobs.size).toBe(0);
  await shift.end();
});
