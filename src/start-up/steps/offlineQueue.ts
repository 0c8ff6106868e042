import { startOfflineQueue } from '@/domain/offline-queue/offlineQueue';

startOfflineQueue();
