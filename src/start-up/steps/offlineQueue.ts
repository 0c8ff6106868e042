import { startOfflineQueue } from '@/domain/sales/offline-queue/offlineQueue';

startOfflineQueue();
