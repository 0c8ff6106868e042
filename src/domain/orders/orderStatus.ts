import type { OrderStatus } from './types';

/** The server may know more statuses than this app. */
type AnyStatus = string | null | undefined;

/** What the server accepts, in the order in which the choices are offered. */
const TRANSITIONS: Readonly<Record<OrderStatus, readonly OrderStatus[]>> = {
  PENDING: ['PREPARING', 'COMPLETED', 'CANCELLED', 'VOIDED'],
  PREPARING: ['READY', 'COMPLETED', 'CANCELLED', 'VOIDED'],
  READY: ['PREPARING', 'DELIVERED', 'COMPLETED', 'CANCELLED', 'VOIDED'],
  DELIVERED: ['COMPLETED', 'VOIDED'],
  AWAITING_PICKUP: ['COMPLETED', 'CANCELLED'],
  AWAITING_DELIVERY: ['COMPLETED', 'CANCELLED'],
  COMPLETED: ['REFUNDED'],
  CANCELLED: [],
  VOIDED: [],
  REFUNDED: [],
};

/** Where each action leads. */
const STATUS_AFTER: Readonly<Record<string, OrderStatus>> = {
  prepare: 'PREPARING',
  ready: 'READY',
  deliver: 'DELIVERED',
  complete: 'COMPLETED',
  cancel: 'CANCELLED',
  void: 'VOIDED',
};

const NEXT_ADVANCES = {
  PENDING: { action: 'prepare', label: 'Enviar a cocina' },
  PREPARING: { action: 'ready', label: 'Marcar listo' },
  READY: { action: 'deliver', label: 'Entregar' },
} as const;

type Advance = (typeof NEXT_ADVANCES)[keyof typeof NEXT_ADVANCES];

export const getAvailableTransitions = (status: AnyStatus): readonly OrderStatus[] =>
  TRANSITIONS[status as OrderStatus] ?? [];

export const canTransition = (from: AnyStatus, to: string) =>
  getAvailableTransitions(from).some((status) => status === to);

/** Nobody waits for the dishes of such an order. A paid sale is taken back by giving all its money back. */
export const CALLED_OFF: readonly unknown[] = ['CANCELLED', 'VOIDED', 'REFUNDED'];

export const isFinalStatus = (status: AnyStatus) =>
  TRANSITIONS[status as OrderStatus]?.length === 0;

/** With these the service may also close what is paid. */
const MAY_CLOSE: readonly string[] = ['ready', 'deliver'];

export const hasTaken = (action: string, status: AnyStatus) =>
  STATUS_AFTER[action] === status || (status === 'COMPLETED' && MAY_CLOSE.includes(action));

export const canVoid = (status: AnyStatus) => canTransition(status, 'VOIDED');

export const canCancel = (status: AnyStatus) => canTransition(status, 'CANCELLED');

export const canComplete = (status: AnyStatus) => canTransition(status, 'COMPLETED');

/** The main way forward. Its action is also the last part of the request's path. */
export const getNextAdvance = (status: AnyStatus): Advance | undefined =>
  NEXT_ADVANCES[status as keyof typeof NEXT_ADVANCES];
