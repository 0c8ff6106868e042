/*
 * Checks that payments are added up per ordered pair of cashiers, ranked by total and cut to the
 * ten largest.
 */
import { busiestPairs } from './cashierPairs';

const charged = (takenCashierName: string, chargedCashierName: string, amount: string) => ({
  paymentId: '',
  orderId: '',
  orderNumber: null,
  amount,
  takenCashierName,
  chargedCashierName,
});

it('adds up who charged for whom, in one direction', () => {
  const others = Array.from({ length: 9 }, (_, index) => charged(`C${index}`, 'Ana', '1.00'));
  const pairs = busiestPairs([
    charged('Ana', 'Luis', '1000.50'),
    charged('Luis', 'Ana', '3000.00'),
    charged('Ana', 'Luis', '1999.50'),
    ...others,
  ]);
  // Eleven pairs go in, two between Ana and Luis and nine from C0 to C8, so the last is cut.
  expect(pairs).toHaveLength(10);
  // 1000.50 + 1999.50 ties with 3000.00, and the pair met first stays first.
  expect(pairs.slice(0, 3)).toEqual([
    { label: 'Ana → Luis', value: 3000 },
    { label: 'Luis → Ana', value: 3000 },
    { label: 'C0 → Ana', value: 1 },
  ]);
});
