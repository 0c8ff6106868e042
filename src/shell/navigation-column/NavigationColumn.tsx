/*
 * Stacks the app's sidebar above the profile entry and hands each its own callback.
 */
import { StyleSheet, View } from 'react-native';
import type { NavApp } from '@/core/navigation/navigationData';
import { AppSidebar } from './AppSidebar';
import { SidebarProfile } from './SidebarProfile';

type NavigationColumnProps = { app: NavApp; onClose: () => void; onOpenProfile: () => void };

export function NavigationColumn({ app, onClose, onOpenProfile }: NavigationColumnProps) {
  return (
    <View style={styles.column}>
      <AppSidebar app={app} onClose={onClose} />
      <SidebarProfile onPress={onOpenProfile} />
    </View>
  );
}

/**
 * The sidebar brings its own `flex: 1`, so it stretches while the gap of 12 keeps the two apart.
 */
const styles = StyleSheet.create({ column: { flex: 1, gap: 12 } });
