import { addToast } from '@/core/notices/addToast';
import { type KnownDetails, PAYMENT_DETAIL_NAMES, PAYMENT_DETAILS } from './tender/paymentDetails';

/**
 * For a payment that was in when somebody corrected what was told of it: nobody can change that any more, and whoever
 * compares the vouchers later looks for the new number.
 */
export function tellLostDetails(booked: KnownDetails, entered: KnownDetails) {
  for (const name of PAYMENT_DETAIL_NAMES) {
    const text = booked[name] ?? '';
    if (text === (entered[name] ?? '').trim()) continue;
    addToast({ ...PAYMENT_DETAILS[name].lost(text), color: 'warning', timeout: 0 });
  }
}
