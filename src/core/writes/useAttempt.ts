import { hashKey } from '@tanstack/react-query';
import { useState } from 'react';
import { randomIds } from '@/platform/randomId';

/** Names what a form sends: pressed again unchanged, it is another attempt at the same. */
export function useAttempt() {
  const [formId] = useState(randomIds.create);
  return (sent: object) => hashKey([formId, sent]);
}
