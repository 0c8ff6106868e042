/*
 * A static help page: it reads no data, keeps no state and offers no action, so its text has to be
 * changed by hand when the numbering rules do. The page stacks two titled blocks, one for sale
 * tickets and one for tax documents, and each fills its frame with bullets.
 */
import type { ReactNode } from 'react';
import { StyleSheet, View } from 'react-native';
import { PlainPage } from '@/shell/pages/PlainPage';
import { Text } from '@/ui';
import { colors, font, radius, space } from '@/ui/tokens';

/** Explains how tickets and tax documents get their numbers. The server gives them. */
export const SequencesPage = () => (
  <PlainPage title="Numeración de documentos" description="Cómo se numeran tickets y boletas">
    <Text variant="caption" tone="muted">
      La numeración es automática. No hay nada que configurar acá.
    </Text>
    <InfoBlock title="Tickets de venta">
      <Bullet text="Cada sucursal lleva su propio correlativo, compartido por todos los cajeros." />
      <Bullet text="Vuelve a #1 en la primera apertura de caja de cada período." />
      <Bullet text="Se reserva al crear la orden, así que no hay números repetidos ni saltados aunque cobren varios a la vez." />
    </InfoBlock>
    <InfoBlock title="Boletas y facturas">
      <Bullet text="Llevan un folio legal, distinto del número de ticket, que entrega el SII." />
      <Bullet text="Se manejan solos al activar la facturación electrónica; mientras esté apagada no se consume ninguno." />
    </InfoBlock>
  </PlainPage>
);

/**
 * Frames its children under a title that screen readers announce as a heading, so that people can
 * jump from block to block.
 */
const InfoBlock = ({ title, children }: { title: string; children: ReactNode }) => (
  <View style={styles.block}>
    <Text role="heading" style={styles.title}>
      {title}
    </Text>
    {children}
  </View>
);

/**
 * The dot is an element of its own, hidden from screen readers, which then read just the sentence.
 * As it stands beside the text in a row, wrapped lines align with the first word and not with the
 * dot.
 */
const Bullet = ({ text }: { text: string }) => (
  <View style={styles.bullet}>
    <Text aria-hidden variant="caption" tone="muted">
      ·
    </Text>
    <Text variant="caption" tone="muted" style={styles.text}>
      {text}
    </Text>
  </View>
);

const styles = StyleSheet.create({
  block: {
    gap: space.sm,
    padding: space.lg,
    borderRadius: radius.lg,
    borderWidth: 1,
    borderColor: colors.border,
  },
  title: { fontWeight: font.weight.medium },
  bullet: { flexDirection: 'row', gap: space.sm },
  text: { flex: 1 },
});
