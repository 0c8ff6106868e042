/*
 * Bottom sheet that follows a key from being made to being stored by the user. While `secret` is
 * null it shows a spinner; once the text arrives it shows the whole key with a way to share it and
 * a button to confirm that it was kept. The sheet holds no copy of the key: the parent passes it
 * in and drops it through `onClose`.
 */
import TriangleAlert from 'lucide-react-native/icons/triangle-alert';
import { StyleSheet, View } from 'react-native';
import { addToast } from '@/core/notices/addToast';
import { useChangedJustNow } from '@/core/timing/useChangedJustNow';
import { BottomSheet, Button, CodeBox, SheetScroll, Spinner, shareText, Text } from '@/ui';
import { colors, space } from '@/ui/tokens';
import type { ApiKey } from '../apiKey';

type FreshSecretSheetProps = {
  apiKey: ApiKey;
  /** Null while the server is still making it. */
  secret: string | null;
  /**
   * May be called while `secret` is still null, so the parent decides whether the sheet can go
   * away then.
   */
  onClose: () => void;
};

/** The only time that anybody sees the whole key. */
export function FreshSecretSheet({ apiKey, secret, onClose }: FreshSecretSheetProps) {
  // Somebody who taps in impatience would close it unseen.
  const cameJustNow = useChangedJustNow(secret);
  // Serves the ways of closing that the sheet itself offers. The button below passes `onClose`
  // directly, because the same flag already disables it.
  const close = () => cameJustNow || onClose();
  return (
    <BottomSheet visible title="Guardá esta llave" onClose={close}>
      <SheetScroll contentContainerStyle={styles.content}>
        <View style={styles.warning}>
          <TriangleAlert size={18} color={colors.warning} />
          <Text variant="caption" style={styles.advice}>
            Se muestra una sola vez. Si la perdés hay que rotar la llave y actualizar todo lo que la
            use.
          </Text>
        </View>
        <Text variant="caption" tone="faint">
          {apiKey.name}
        </Text>
        {secret === null ? (
          <Spinner label="Creando la llave nueva" color={colors.textMuted} />
        ) : (
          <>
            <CodeBox text={secret} />
            <Button
              title="Compartir para guardarla"
              variant="secondary"
              onPress={() => void share(secret)}
            />
            <Button title="Ya la guardé" disabled={cameJustNow} onPress={onClose} />
          </>
        )}
      </SheetScroll>
    </BottomSheet>
  );
}

/**
 * Handles its own failure, so the caller can drop the promise without an unhandled rejection. The
 * sheet stays open behind the toast, which is why the advice to select the text by hand can be
 * followed.
 */
const share = (secret: string) =>
  shareText(secret).catch(() => {
    addToast({
      title: 'No se pudo compartir la llave',
      description: 'Seleccionala y copiala a mano.',
      color: 'danger',
    });
  });

const styles = StyleSheet.create({
  content: { gap: space.lg, paddingHorizontal: space.lg, paddingBottom: space.xxl },
  warning: { flexDirection: 'row', alignItems: 'flex-start', gap: space.sm },
  advice: { flex: 1, color: colors.warning },
});
