/*
 * Explains an empty list of branches, either to someone who has to wait for one or to someone who
 * can create it.
 */
import { Button, Callout } from '@/ui';

type NoBranchProps = { canCreate: boolean; onCreate: () => void };

export function NoBranch({ canCreate, onCreate }: NoBranchProps) {
  // Nothing to press here: without the right to create a branch, only somebody else can help.
  if (!canCreate) {
    return (
      <Callout
        title="Todavía no tenés sucursal asignada"
        description="Pedile a tu administrador que te asigne una. Apenas lo haga, esta pantalla se actualiza sola."
      />
    );
  }
  return (
    <>
      <Callout
        variant="success"
        title="Sos el dueño: creá tu primera sucursal"
        description="Es lo último que falta para empezar a vender."
      />
      <Button title="Crear sucursal" onPress={onCreate} />
    </>
  );
}
