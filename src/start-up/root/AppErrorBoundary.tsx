/*
 * Catches what its children throw while drawing, reports it and shows a plain page with a button
 * to try again. The flag `hasFailed` decides between the two: an error sets it, the button clears
 * it, and another error starts the round anew.
 */
import { Component, type ErrorInfo, type ReactNode } from 'react';
// biome-ignore lint/style/noRestrictedImports: what broke the screen may be the design system itself.
import { Pressable, StyleSheet, Text, View } from 'react-native';
import { colors, font, radius, space } from '@/ui/tokens';
import { reportFatalError } from '../crash-reports/crashReports';

type Props = { children: ReactNode };
type State = { hasFailed: boolean };

/** The last stop for an error thrown while drawing. */
export class AppErrorBoundary extends Component<Props, State> {
  override state: State = { hasFailed: false };

  /**
   * React calls this before `componentDidCatch`, so the fallback is already chosen when the report
   * is made.
   */
  static getDerivedStateFromError = (): State => ({ hasFailed: true });

  override componentDidCatch(error: unknown, { componentStack }: ErrorInfo) {
    // React may have no component stack to give; the report then gets null.
    reportFatalError(error, componentStack ?? null);
  }

  /**
   * An arrow function, so that `this` survives being handed to the button. The children are
   * mounted from scratch, without the state they had.
   */
  reset = () => this.setState({ hasFailed: false });

  override render() {
    return this.state.hasFailed ? <Fallback onRetry={this.reset} /> : this.props.children;
  }
}

function Fallback({ onRetry }: { onRetry: () => void }) {
  return (
    <View style={styles.screen}>
      <Text role="heading" aria-level={1} style={styles.title}>
        Algo salió mal
      </Text>
      <Text style={styles.text}>
        La pantalla tuvo un problema y no pudo continuar. Ya lo reportamos. Probá reintentar; si
        sigue, cerrá y volvé a abrir la app.
      </Text>
      <Pressable role="button" onPress={onRetry} style={styles.button}>
        <Text style={styles.buttonText}>Reintentar</Text>
      </Pressable>
    </View>
  );
}

const styles = StyleSheet.create({
  screen: {
    flex: 1,
    alignItems: 'center',
    justifyContent: 'center',
    gap: space.lg,
    padding: space.xl,
    backgroundColor: colors.bg,
  },
  title: { color: colors.text, fontSize: font.size.xl, fontWeight: font.weight.bold },
  text: { maxWidth: 420, color: colors.textMuted, fontSize: font.size.md, textAlign: 'center' },
  button: {
    minHeight: 48,
    justifyContent: 'center',
    paddingHorizontal: space.xl,
    borderRadius: radius.md,
    backgroundColor: colors.accent,
  },
  buttonText: { color: colors.onAccent, fontSize: font.size.md, fontWeight: font.weight.bold },
});
