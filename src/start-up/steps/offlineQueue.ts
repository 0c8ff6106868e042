/*
 * Starts the queue of offline sales on import.
 */
import { startOfflineQueue } from '@/domain/sales/offline-queue/sending/offlineQueue';

startOfflineQueue();
