import { StyleSheet } from 'react-native';
import { radius, space } from '@/ui/tokens';
import { TILE_PADDING } from '../fitTiles';

export const tileStyles = StyleSheet.create({
  tile: {
    alignItems: 'center',
    justifyContent: 'center',
    paddingHorizontal: space.md,
    paddingVertical: TILE_PADDING,
    borderRadius: radius.lg,
  },
});
