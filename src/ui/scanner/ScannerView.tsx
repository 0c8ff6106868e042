/*
 * Fills the window with the camera's picture, the aiming marks, a top bar and, below, either the
 * status line or the typing panel. Camera access and a camera failure decide together what is
 * drawn, while the text, the torch and the busy state live in the scanner object that is handed
 * down. Codes the camera sees go to `scanner.scan`; typed ones are sent from the panel. The parts
 * overlap and stack in the order they are written, so the top bar has to come after the camera and
 * the notices.
 */
import { LinearGradient } from 'expo-linear-gradient';
import Flashlight from 'lucide-react-native/icons/flashlight';
import X from 'lucide-react-native/icons/x';
import { type ReactNode, useState } from 'react';
import { StyleSheet, useWindowDimensions, View } from 'react-native';
import Animated, { useAnimatedStyle } from 'react-native-reanimated';
import { useSafeAreaInsets } from 'react-native-safe-area-context';
import { codeCamera } from '@/platform/camera';
import { Button } from '../button/Button';
import { Pressable } from '../motion/Pressable';
import { usePresenceProgress } from '../overlay/usePresenceProgress';
import { Glass } from '../state/Glass';
import { Text } from '../text/Text';
import { colors, font, space } from '../tokens';
import { AimingFrame } from './AimingFrame';
import { ManualEntry } from './ManualEntry';
import { ScanStatus } from './ScanStatus';
import type { Scanner } from './useScanner';

const MOTION = { enter: 'scanner', exitMs: 220 } as const;

type ScannerViewProps = { scanner: Scanner; entryLabel?: string; onClose: () => void };

export function ScannerView({ scanner, entryLabel, onClose }: ScannerViewProps) {
  const { access, askForAccess } = codeCamera.useCameraAccess();
  // Nothing sets this back while the view is mounted: after one failure, typing is the only way
  // left.
  const [hasFailed, setFailed] = useState(false);
  // "checking" and "refused" still count as having a camera, so the typing panel keeps its way
  // back to scanning. Without one the panel is shown whatever `isTyping` says.
  const hasCamera = access !== 'absent' && !hasFailed;
  // Narrower than `hasCamera`: with access refused, that one is true and this one false, so the
  // notice shows without picture, torch button or status line. While somebody types, the camera
  // stays mounted but gets no `onCode`, so a code in view cannot interrupt.
  const isReading = hasCamera && access === 'granted';
  const { height } = useWindowDimensions();
  const progress = usePresenceProgress(MOTION);
  // Slides in from below: at progress 0 the view is a full window height down, at 1 it is in
  // place. With a height of 800 and a progress of 0.25 it stands 600 down.
  const slide = useAnimatedStyle(() => ({
    transform: [{ translateY: height * (1 - progress.value) }],
  }));
  return (
    <Animated.View
      role="dialog"
      aria-modal
      aria-label="Escanear código"
      style={[styles.window, slide]}
    >
      {isReading ? (
        <>
          <codeCamera.CodeCamera
            isTorchOn={scanner.isTorchOn}
            onCode={scanner.isTyping ? undefined : (code) => void scanner.scan(code)}
            onFailure={() => setFailed(true)}
          />
          <AimingFrame />
        </>
      ) : null}
      {access === 'checking' ? (
        <Notice>
          <Text tone="muted">Preparando la cámara…</Text>
        </Notice>
      ) : null}
      {access === 'refused' ? (
        <Notice>
          <Text style={styles.noticeText}>
            Necesitamos permiso de cámara para escanear códigos.
          </Text>
          <Button title="Permitir cámara" fullWidth={false} onPress={askForAccess} />
        </Notice>
      ) : null}
      <TopBar scanner={scanner} hasTorch={isReading} onClose={onClose} />
      {scanner.isTyping || !hasCamera ? (
        <ManualEntry scanner={scanner} label={entryLabel} hasCamera={hasCamera} />
      ) : (
        <ScanStatus scanner={scanner} isReading={isReading} />
      )}
    </Animated.View>
  );
}

/**
 * Covers the whole window, so it has to be drawn before the top bar and the bottom controls, or it
 * would lie over their buttons.
 */
function Notice({ children }: { children: ReactNode }) {
  return <View style={styles.notice}>{children}</View>;
}

type TopBarProps = ScannerViewProps & { hasTorch: boolean };

/**
 * `hasTorch` follows `isReading`, as the torch is switched through the mounted camera and there is
 * nothing to light without it.
 */
function TopBar({ scanner, hasTorch, onClose }: TopBarProps) {
  const topInset = useSafeAreaInsets().top;
  const torchColor = scanner.isTorchOn ? colors.warning : '#FFFFFF';
  return (
    <View style={[styles.topBar, { paddingTop: topInset + space.sm }]}>
      <LinearGradient colors={['rgba(0,0,0,0.7)', 'rgba(0,0,0,0)']} style={styles.shade} />
      <Text variant="subtitle" role="heading" style={styles.title}>
        Escanear código
      </Text>
      {hasTorch ? (
        <RoundButton label="Linterna" isOn={scanner.isTorchOn} onPress={scanner.toggleTorch}>
          <Flashlight size={20} color={torchColor} fill={scanner.isTorchOn ? torchColor : 'none'} />
        </RoundButton>
      ) : null}
      <RoundButton label="Cerrar" onPress={onClose}>
        <X size={20} color="#FFFFFF" />
      </RoundButton>
    </View>
  );
}

type RoundButtonProps = {
  label: string;
  /** Given for a switch only. */
  isOn?: boolean;
  onPress: () => void;
  children: ReactNode;
};

/**
 * Leaving out `isOn` is not the same as false: undefined leaves the aria states unset, so the
 * close button is a plain button and not a switch that is off.
 */
function RoundButton({ label, isOn, onPress, children }: RoundButtonProps) {
  return (
    <Pressable
      role="button"
      aria-label={label}
      aria-selected={isOn}
      aria-pressed={isOn}
      onPress={onPress}
      style={({ pressed }) => pressed && styles.pressed}
    >
      <Glass style={styles.round}>{children}</Glass>
    </Pressable>
  );
}

const styles = StyleSheet.create({
  window: { flex: 1, backgroundColor: '#000000' },
  notice: {
    position: 'absolute',
    inset: 0,
    alignItems: 'center',
    justifyContent: 'center',
    gap: space.lg,
    padding: space.xxl,
  },
  noticeText: { textAlign: 'center', maxWidth: 360 },
  topBar: {
    position: 'absolute',
    top: 0,
    left: 0,
    right: 0,
    flexDirection: 'row',
    alignItems: 'center',
    gap: space.md,
    paddingHorizontal: space.lg,
    paddingBottom: space.xxl,
    pointerEvents: 'box-none',
  },
  // Keeps the title readable over a white receipt.
  shade: { position: 'absolute', inset: 0, pointerEvents: 'none' },
  title: { flex: 1, fontWeight: font.weight.bold, color: '#FFFFFF' },
  round: {
    width: 44,
    height: 44,
    borderRadius: 22,
    alignItems: 'center',
    justifyContent: 'center',
  },
  pressed: { opacity: 0.7 },
});
