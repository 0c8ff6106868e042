import { ActivityIndicator, StyleSheet, View } from 'react-native';
import { authColors } from '@/ui/tokens';

/** Holds the place of a form until it is known which one the service wants. */
export function AuthWaiting() {
  return (
    <View role="progressbar" aria-label="Cargando" style={styles.room}>
      <ActivityIndicator aria-hidden color={authColors.accent} />
    </View>
  );
}

const styles = StyleSheet.create({
  room: { minHeight: 200, alignItems: 'center', justifyContent: 'center' },
});
