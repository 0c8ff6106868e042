/*
 * Draws the button on top of the rail, which opens the branch picker, with two logos lying upon
 * each other in it. The current branch's settings give the logo's address, the cross-fade hook
 * turns that into two opacities, and each layer takes one of them.
 */
import { Image } from 'expo-image';
import { useState } from 'react';
import { StyleSheet } from 'react-native';
import Animated from 'react-native-reanimated';
import { useCurrentBranchId } from '@/core/session/currentUserStore';
import { useBranchSettings } from '@/domain/branches/branchQueries';
import { Pressable } from '@/ui/motion/Pressable';
import { LogoKovaPos1 } from '../LogoKovaPos1';
import { BranchPickerSheet } from './BranchPickerSheet';
import { useLogoCrossFade } from './useLogoCrossFade';

export function RailHome() {
  const [isPickerOpen, setPickerOpen] = useState(false);
  // Without an address, be it still loading or not set, the branch's layer is not drawn and the
  // product's logo stands alone.
  const logoUrl = useBranchSettings(useCurrentBranchId()).data?.menuLogoUrl;
  const { productStyle, branchStyle } = useLogoCrossFade(logoUrl);
  return (
    <>
      <Pressable
        role="button"
        aria-label="Cambiar de sucursal"
        onPress={() => setPickerOpen(true)}
        style={({ pressed }) => [styles.button, pressed && styles.pressed]}
      >
        <Animated.View style={[styles.layer, productStyle]}>
          <LogoKovaPos1 width={30} height={32} />
        </Animated.View>
        {logoUrl ? (
          <Animated.View style={[styles.layer, branchStyle]}>
            <Image
              accessibilityLabel=""
              source={logoUrl}
              contentFit="cover"
              style={styles.branchLogo}
            />
          </Animated.View>
        ) : null}
      </Pressable>
      <BranchPickerSheet open={isPickerOpen} onClose={() => setPickerOpen(false)} />
    </>
  );
}

/**
 * Both layers fill the button out of the normal flow, so they share one centre and nothing shifts
 * when the second appears.
 */
const styles = StyleSheet.create({
  button: { width: 56, height: 56, marginVertical: 4 },
  pressed: { opacity: 0.7 },
  layer: { position: 'absolute', inset: 0, alignItems: 'center', justifyContent: 'center' },
  branchLogo: { width: 44, height: 44, borderRadius: 14 },
});
