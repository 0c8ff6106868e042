/*
 * Gives both kinds of tile one box, whose padding fitTiles also counts into their size.
 */
import { StyleSheet } from 'react-native';
import { radius } from '@/ui/tokens';
import { TILE_PADDING } from '../fitTiles';

export const tileStyles = StyleSheet.create({
  tile: {
    alignItems: 'center',
    justifyContent: 'center',
    padding: TILE_PADDING,
    borderRadius: radius.lg,
  },
});
