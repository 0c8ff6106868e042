import { useCanAny } from '@/core/permissions/grants';

/** Whoever hands deliveries out, and whoever sees the orders of the branch and hears from its customers. */
export const useMayFollowDeliveries = () => useCanAny(['DELIVERY_ASSIGN', 'POS_VIEW_HISTORY']);
