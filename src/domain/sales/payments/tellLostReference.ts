import { addToast } from '@/core/notices/addToast';

/**
 * For a payment that was in when somebody corrected its reference: nobody can change it any more, and whoever
 * compares the vouchers later looks for the new one.
 */
export function tellLostReference(booked = '', entered = '') {
  if (booked === entered.trim()) return;
  addToast({
    title: booked ? `El cobro quedó con la referencia ${booked}` : 'El cobro quedó sin referencia',
    description: 'Ya había entrado cuando la cambiaste.',
    color: 'warning',
    timeout: 0,
  });
}
