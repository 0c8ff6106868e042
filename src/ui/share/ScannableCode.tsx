/*
 * Draws a value as a QR code on a rounded card that assistive technology meets as one image named
 * by `label`, and hands the card's ref to `useKeptClear`.
 */
import { StyleSheet, View } from 'react-native';
import { useKeptClear } from '../toast/keptClear';
import { radius, space } from '../tokens';
import { QrCode } from './QrCode';

type ScannableCodeProps = { label: string; value: string; size?: number };

/** A code that somebody reads from this screen: no notice lies over it. */
export function ScannableCode({ label, value, size = 200 }: ScannableCodeProps) {
  const view = useKeptClear(true, 'reading');
  return (
    <View ref={view} accessible role="img" aria-label={label} style={styles.paper}>
      <QrCode value={value} size={size} />
    </View>
  );
}

/**
 * Fixed white with `space.lg` of padding keeps a light margin around the code on whatever surface
 * the card stands.
 */
const styles = StyleSheet.create({
  paper: {
    alignSelf: 'center',
    padding: space.lg,
    borderRadius: radius.lg,
    backgroundColor: '#FFFFFF',
  },
});
