import { hashKey } from '@tanstack/react-query';
import type { PrintJob } from './PrintJob';

/** The same for two jobs that put the same on paper. */
export const jobIdentity = ({
  orderId,
  type,
  payloadJson,
}: Pick<PrintJob, 'orderId' | 'type' | 'payloadJson'>) => hashKey([orderId, type, payloadJson]);
