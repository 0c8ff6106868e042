import type { ReactNode } from 'react';
import { StyleSheet, View } from 'react-native';
import { Button } from '../button/Button';
import { FormSheet } from '../sheet/FormSheet';
import { Text } from '../text/Text';

type PictureSheetProps = {
  title: string;
  /** The drawing that is shared. */
  picture: ReactNode;
  error: string;
  isSharing: boolean;
  disabled?: boolean;
  /** In place of "Compartir o guardar". */
  shareLabel?: string;
  /** Left out while people change the picture: there is no button then. */
  onShare?: () => void;
  /** Where the picture can go from here. */
  hint: string;
  onClose: () => void;
  /** Between the picture and the button. */
  children?: ReactNode;
};

/** Shows a picture before it leaves the app; `useSvgPngShare` sends it. */
export const PictureSheet = ({
  title,
  picture,
  error,
  isSharing,
  disabled,
  shareLabel = 'Compartir o guardar',
  onShare,
  hint,
  onClose,
  children,
}: PictureSheetProps) => (
  <FormSheet title={title} onClose={onClose}>
    <View style={styles.picture}>{picture}</View>
    {children}
    {error ? (
      <Text tone="danger" aria-live="polite">
        {error}
      </Text>
    ) : null}
    {onShare ? (
      <>
        <Button title={shareLabel} loading={isSharing} disabled={disabled} onPress={onShare} />
        <Text variant="caption" tone="muted" style={styles.hint}>
          {hint}
        </Text>
      </>
    ) : null}
  </FormSheet>
);

const styles = StyleSheet.create({
  picture: { alignItems: 'center' },
  hint: { textAlign: 'center' },
});
