/*
 * Lists the ways in which a cart can be saved and filters them for a branch. Nothing here saves;
 * the result keeps the order in which the modes are listed.
 */
import Bike from 'lucide-react-native/icons/bike';
import ReceiptText from 'lucide-react-native/icons/receipt-text';
import ShoppingBag from 'lucide-react-native/icons/shopping-bag';

export type SaveMode = 'cuenta' | 'encargo' | 'delivery';

/**
 * `as const` keeps each value a literal, so that it fits SaveMode and not just string.
 */
const MODES = [
  { value: 'cuenta', label: 'Cuenta', icon: ReceiptText },
  { value: 'encargo', label: 'Encargo', icon: ShoppingBag },
  { value: 'delivery', label: 'Delivery', icon: Bike },
] as const;

/** Only some branches take orders that are paid at pickup. */
export const offeredSaveModes = (takesPickups: boolean) =>
  MODES.filter(({ value }) => value !== 'encargo' || takesPickups);
