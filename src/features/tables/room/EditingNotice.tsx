/*
 * Tells whoever arranges the room what a tap or a drag does, with one text for the plan and
 * another for the other views. On a low screen it is a plain caption, without the icon and title
 * of the callout.
 */
import LayoutTemplate from 'lucide-react-native/icons/layout-template';
import { Callout, Text } from '@/ui';
import { useBreakpoint } from '@/ui/layout/useBreakpoint';

const PLAN_HINT =
  'Mantené presionada una mesa y arrastrá para ubicarla. Tocá una para editarla o eliminarla.';
const OTHER_HINT = 'Tocá una mesa para editarla o eliminarla. El plano está en el rayo.';

export function EditingNotice({ isPlan }: { isPlan: boolean }) {
  const { isLow } = useBreakpoint();
  const hint = isPlan ? PLAN_HINT : OTHER_HINT;
  if (isLow) {
    return (
      <Text variant="caption" tone="muted">
        {hint}
      </Text>
    );
  }
  return <Callout icon={LayoutTemplate} title="Editar mesas y distribución" description={hint} />;
}
