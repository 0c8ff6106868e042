import { ActivityIndicator, type ActivityIndicatorProps } from 'react-native';

/** Stands alone where something is on its way, so that a screen reader has to say it. */
export const Spinner = ({
  label = 'Cargando',
  ...props
}: ActivityIndicatorProps & { label?: string }) => (
  <ActivityIndicator accessibilityLabel={label} {...props} />
);
