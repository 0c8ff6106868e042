/*
 * Shows the picture of a bank transfer in a full sheet, with a button that opens it in the
 * browser. What the sheet offers hangs on two things: whether the address is a web address, and
 * whether the picture loaded. A failed load keeps the button, while any other kind of address
 * shows just the advice to ask the customer again.
 */
import { Image } from 'expo-image';
import { useState } from 'react';
import { StyleSheet, View } from 'react-native';
import { BottomSheet, Button, openExternalLink, SheetScroll, Text } from '@/ui';
import { radius, space } from '@/ui/tokens';

type PaymentProofSheetProps = { url: string; onClose: () => void };

/** Until the picture says how tall it is: about a phone's screenshot. */
const USUAL_RATIO = 9 / 16;

/** The picture with which a customer proves their bank transfer. */
export function PaymentProofSheet({ url, onClose }: PaymentProofSheetProps) {
  // The address comes from outside, and other kinds start programs.
  const isWebAddress = /^https?:\/\//i.test(url);
  // Another kind of address starts out as missing, so no image is mounted for it. Nothing sets
  // this back, so after a failed load the advice stays until the sheet is mounted anew.
  const [isMissing, setMissing] = useState(!isWebAddress);
  // The style gives the picture its width, and this ratio its height. At 360 wide the usual ratio
  // makes it 640 high; a loaded picture of 1080 by 2400 gives 0.45, and so 800. A size of 0 by 0
  // gives NaN, which falls back to the usual ratio.
  const [aspectRatio, setAspectRatio] = useState(USUAL_RATIO);
  return (
    <BottomSheet
      visible
      mode="full"
      title="Comprobante"
      description="Lo que subió el cliente"
      onClose={onClose}
    >
      <SheetScroll keyboardDismissMode="on-drag" contentContainerStyle={styles.content}>
        {isMissing ? (
          <MissingProof advice={isWebAddress ? TRY_BROWSER : ASK_AGAIN} />
        ) : (
          <Image
            source={url}
            contentFit="contain"
            accessibilityLabel="Comprobante de la transferencia"
            onLoad={({ source }) => setAspectRatio(source.width / source.height || USUAL_RATIO)}
            onError={() => setMissing(true)}
            style={[styles.picture, { aspectRatio }]}
          />
        )}
        {isWebAddress ? (
          <Button
            title="Abrir en el navegador"
            variant="secondary"
            onPress={() => void openExternalLink(url, 'No se pudo abrir el comprobante')}
          />
        ) : null}
      </SheetScroll>
    </BottomSheet>
  );
}

const TRY_BROWSER =
  'Puede ser la conexión. Probá abrirlo en el navegador antes de confirmar el pago.';
const ASK_AGAIN = 'No es una dirección web. Pedile al cliente que lo envíe de nuevo.';

const MissingProof = ({ advice }: { advice: string }) => (
  <View aria-live="polite" style={styles.missing}>
    <Text tone="muted" style={styles.centred}>
      No se pudo cargar la imagen del comprobante.
    </Text>
    <Text variant="caption" tone="muted" style={styles.centred}>
      {advice}
    </Text>
  </View>
);

const styles = StyleSheet.create({
  content: { gap: space.lg, paddingHorizontal: space.lg, paddingBottom: space.xxl },
  picture: { width: '100%', borderRadius: radius.md },
  missing: { gap: space.sm, paddingVertical: space.xxl },
  centred: { textAlign: 'center' },
});
