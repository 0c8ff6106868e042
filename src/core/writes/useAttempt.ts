import { hashKey } from '@tanstack/react-query';
import { useState } from 'react';
import { randomIds } from '@/platform/randomId';

/**
 * Names what a form or a button sends: pressed again unchanged, it is another attempt at the same, until people know
 * what became of that.
 */
export function useAttempt() {
  const [formId] = useState(randomIds.create);
  return (sent: object) => hashKey([formId, sent]);
}
