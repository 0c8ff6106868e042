/*
 * Tells a user without the right to sell which permission to ask an administrator for; it takes no
 * props and offers no action.
 */
import { StyleSheet } from 'react-native';
import { SubAppHeader } from '@/shell/header/SubAppHeader';
import { Callout, Screen } from '@/ui';

export const SellingForbidden = () => (
  <Screen header={<SubAppHeader title="Rurezo" compact />} contentStyle={styles.content}>
    <Callout
      variant="warning"
      title="No tenés permiso para vender"
      description="Tu rol no puede registrar ventas en la terminal. Pedile a un administrador el permiso de crear órdenes (POS_CREATE_ORDER)."
    />
  </Screen>
);

/**
 * flexGrow stretches the content to the height of the screen; without it justifyContent would have
 * no spare room to centre the callout in.
 */
const styles = StyleSheet.create({
  content: {
    flexGrow: 1,
    justifyContent: 'center',
    width: '100%',
    maxWidth: 560,
    alignSelf: 'center',
  },
});
