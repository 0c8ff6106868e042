/*
 * Maps reservation statuses to a Spanish label and a colour, and channels to a label, with lookups
 * that take plain strings and fall back to the code itself.
 */
import { colors } from '@/ui/tokens';
import type { ReservationChannel, ReservationStatus } from './types';

/**
 * Record makes it a compile error to add a status to the type without an entry here.
 */
export const RESERVATION_STATUS_META: Readonly<
  Record<ReservationStatus, { label: string; color: string }>
> = {
  PENDING: { label: 'Pendiente', color: colors.warning },
  CONFIRMED: { label: 'Confirmada', color: colors.info },
  SEATED: { label: 'Sentada', color: colors.success },
  CANCELLED: { label: 'Cancelada', color: colors.textFaint },
  NO_SHOW: { label: 'No-show', color: colors.danger },
};

/** A status that this app doesn't know yet goes by its own name, as a channel does. */
export const reservationStatusTone = (status: string) =>
  RESERVATION_STATUS_META[status as ReservationStatus] ?? {
    label: status,
    color: colors.textFaint,
  };

const CHANNELS: Readonly<Record<ReservationChannel, string>> = {
  POS: 'POS',
  WEB: 'Web',
  PHONE: 'Teléfono',
  WALK_IN: 'Sin reserva',
};

export const reservationChannelLabel = (channel: string) =>
  CHANNELS[channel as ReservationChannel] ?? channel;
