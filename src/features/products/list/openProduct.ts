import { router } from 'expo-router';

/** A second quick tap finds the screen open already. */
export const openProduct = (id: string) =>
  router.navigate({ pathname: '/catalog/[id]', params: { id } });
