/*
 * Falls back from name to email to a generic word.
 */
import type { Courier } from '@/domain/orders/couriers/types';

export const courierName = ({ name, email }: Courier) => name || email || 'Repartidor';
