import { type UseMutationOptions, useMutation } from '@tanstack/react-query';
import { useState } from 'react';
import type { OpenForm } from './createOnce';

/** For a form that makes one record with `createOnce`, however often its name is corrected on the way. */
export function useCreation<Row, Input>(create: UseMutationOptions<Row, Error, Input>) {
  const [form] = useState<OpenForm>(() => ({}));
  return useMutation({ ...create, meta: { form } });
}
