/*
 * Warns that orders are not being accepted automatically for want of an open till, and leads to
 * the till's page.
 */
import { router } from 'expo-router';
import { Callout } from '@/ui';

export const AutoAcceptNotice = () => (
  <Callout
    variant="warning"
    title="Los pedidos no están entrando solos"
    description="Esta sucursal acepta pedidos automáticamente, pero eso necesita una caja abierta. Abrí caja o aceptalos a mano."
    action={{ label: 'Abrir caja', onPress: () => router.navigate('/pos-session') }}
  />
);
