/*
 * Translates reservation settings between the stored record and the text fields of two forms, and
 * decides whether a form differs from what is stored. Numbers become strings on the way in, and
 * parseNumberField turns them back on the way out. Empty text leaves a plain number out of the
 * payload, while for the two amounts it becomes null. The dirty checks compare by numeric value,
 * so a different spelling of the same number is no change.
 */
import { hashKey } from '@tanstack/react-query';
import { wholePesosText } from '@/core/money/wholePesosText';
import type { ReservationSettings } from '@/domain/room/reservations/types';
import { parseNumberField } from './presets';

export type AvailabilityFields = {
  enabled: boolean;
  waitlist: boolean;
  lead: string;
  slot: string;
  maxParty: string;
};

type PolicyFields = {
  required: boolean;
  /** In pesos. Empty for none. */
  deposit: string;
  noShow: string;
  cancelWindow: string;
};

/**
 * Null and undefined become empty text, but a stored 0 stays "0", because ?? gives way only to
 * those two.
 */
const numberText = (value: number | null | undefined) => String(value ?? '');

export const availabilityFields = (settings: ReservationSettings): AvailabilityFields => ({
  enabled: settings.reservationsEnabled,
  waitlist: settings.waitlistEnabled,
  lead: numberText(settings.reservationLeadTimeMinutes),
  slot: numberText(settings.reservationSlotDurationMinutes),
  maxParty: numberText(settings.maxReservationPartySize),
});

export const policyFields = (settings: ReservationSettings): PolicyFields => ({
  required: settings.reservationDepositRequired,
  deposit: wholePesosText(settings.reservationDepositAmount),
  noShow: wholePesosText(settings.reservationNoShowFeeAmount),
  cancelWindow: numberText(settings.reservationCancellationWindowHours),
});

/** A number that was left empty stays as it is stored. */
export const buildAvailabilityUpdatePayload = (fields: AvailabilityFields) => ({
  reservationsEnabled: fields.enabled,
  waitlistEnabled: fields.waitlist,
  reservationLeadTimeMinutes: parseNumberField(fields.lead),
  reservationSlotDurationMinutes: parseNumberField(fields.slot),
  maxReservationPartySize: parseNumberField(fields.maxParty),
});

/** An amount that was left empty is removed. */
export const buildPolicyUpdatePayload = (fields: PolicyFields) => ({
  reservationDepositRequired: fields.required,
  reservationDepositAmount: parseNumberField(fields.deposit) ?? null,
  reservationNoShowFeeAmount: parseNumberField(fields.noShow) ?? null,
  reservationCancellationWindowHours: parseNumberField(fields.cancelWindow),
});

/** "060" is the same as "60", and nothing the same as 0. */
const comparable = (field: string | boolean) =>
  typeof field === 'string' ? (parseNumberField(field || '0') ?? field.trim()) : field;

/**
 * Object.values drops the field names, so both arguments must list their fields in the same order.
 * With "060" against "60" both sides hash the number 60 and the form is not dirty.
 */
const isDirty = (current: object, stored: object) =>
  hashKey(Object.values(current).map(comparable)) !==
  hashKey(Object.values(stored).map(comparable));

export const availabilityDirty = (current: AvailabilityFields, stored: AvailabilityFields) =>
  isDirty(current, stored);

export const policyDirty = (current: PolicyFields, stored: PolicyFields) =>
  isDirty(current, stored);
