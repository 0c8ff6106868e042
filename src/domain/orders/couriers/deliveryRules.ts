import { minutesSinceIso } from '@/core/dates/dates';
import type { Courier, DeliveryAssignment } from './types';

type Status = string | null | undefined;

export const TERMINAL_DELIVERY_ASSIGNMENT_STATUSES: readonly string[] = [
  'DELIVERED',
  'FAILED',
  'CANCELLED',
];

/** Minutes after which an order that nobody picked up is late. */
export const DEMORA_RETIRO_MIN = 20;

export const isDeliveryAssignmentActive = (status: Status) =>
  Boolean(status) && !TERMINAL_DELIVERY_ASSIGNMENT_STATUSES.includes(status ?? '');

/** Whether a courier has its order. One that is offered to all of them is active, too, and nobody has it yet. */
export const isWithCourier = <Trip extends Pick<DeliveryAssignment, 'courierId' | 'status'>>(
  trip: Trip | null | undefined,
): trip is Trip & { courierId: string } =>
  Boolean(trip?.courierId) && isDeliveryAssignmentActive(trip?.status);

export const canCancelDeliveryAssignment = (status: Status) =>
  status === 'PENDING' || status === 'ASSIGNED';

export const canReassignDeliveryAssignment = (status: Status) => status === 'ASSIGNED';

export const entregaDemorada = (
  { status, assignedAt }: Pick<DeliveryAssignment, 'status' | 'assignedAt'>,
  now: number,
  limit = DEMORA_RETIRO_MIN,
) => status === 'ASSIGNED' && Boolean(assignedAt) && minutesSinceIso(assignedAt, now) >= limit;

/** The figures above the list of deliveries; all of the given ones are under way. */
export function resumenReparto(
  couriers: readonly Pick<Courier, 'status'>[],
  assignments: readonly Pick<DeliveryAssignment, 'status' | 'assignedAt'>[],
  now: number,
  limit = DEMORA_RETIRO_MIN,
) {
  const countOf = (wanted: Courier['status']) =>
    couriers.filter(({ status }) => status === wanted).length;
  return {
    disponibles: countOf('AVAILABLE'),
    enEntrega: countOf('BUSY'),
    enCurso: assignments.length,
    demoradas: assignments.filter((one) => entregaDemorada(one, now, limit)).length,
  };
}

/** An error wins: rows may be missing then, and the list only looks empty. */
export function sectionState(isError: boolean, isEmpty: boolean) {
  if (isError) return 'error';
  return isEmpty ? 'empty' : 'items';
}
