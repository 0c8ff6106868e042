import type { ComponentProps } from 'react';
import { StyleSheet, View } from 'react-native';
import { Button, SheetFooter } from '@/ui';
import { colors, space } from '@/ui/tokens';

/** The one button at the end of a sheet of pictures. */
export const SheetAction = (button: ComponentProps<typeof Button>) => (
  <View style={styles.margin}>
    <SheetFooter surface={colors.dockSurface}>
      <Button {...button} />
    </SheetFooter>
  </View>
);

const styles = StyleSheet.create({
  // The panel reaches out over the margins of a sheet's body, and a form's footer has none.
  margin: { paddingHorizontal: space.lg },
});
