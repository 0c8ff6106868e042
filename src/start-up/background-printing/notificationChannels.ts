/*
 * Describes the notification channels that `prepareBackgroundPrinting` passes to `createChannels`.
 */
import type { NotificationChannel } from '@/platform/pushNotifications/types';

/**
 * Android keeps the importance, sound and vibration a channel was first created with, so on
 * devices that already have it, changes to these need a new `id`.
 */
export const NOTIFICATION_CHANNELS: readonly NotificationChannel[] = [
  {
    id: 'orders',
    name: 'Pedidos online',
    description: 'Avisa cuando entra un pedido web para prepararlo.',
    importance: 'high',
    sound: 'new_order.mp3',
    vibrationPattern: [0, 250, 250, 250],
  },
  {
    id: 'waiter_calls',
    name: 'Llamadas de mesa',
    description: 'Suena cuando un cliente llama al mesero desde su mesa.',
    importance: 'max',
    sound: 'waiter_call.mp3',
    vibrationPattern: [0, 400, 200, 400],
  },
];
