/*
 * Shows the page on which a branch is created, be it the first of the business or a later one.
 * useCreateBranchForm keeps the fields, decides when they can be sent and reports a failure; the
 * page lays out the inputs and returns each change to it.
 */
import Clock from 'lucide-react-native/icons/clock';
import MapPin from 'lucide-react-native/icons/map-pin';
import { TIMEZONE_OPTIONS } from '@/domain/branches/timeZones';
import { BareFormPage } from '@/shell/pages/BareFormPage';
import {
  FormCollapsible,
  FormFooter,
  FormSection,
  ScreenHeader,
  Select,
  Text,
  TextField,
} from '@/ui';
import { AddressFields, PhoneField } from './components/ContactFields';
import { useCreateBranchForm } from './useCreateBranchForm';

export function CreateBranchPage() {
  // isFirstBranch changes the title and the subtitle and also removes the way back. canSubmit and
  // isCreating reach the footer separately, so a form that can't be sent is told apart from one on
  // its way.
  const { fields, change, isFirstBranch, canSubmit, isCreating, failure, submit } =
    useCreateBranchForm();
  // The phone takes the place beside the city that the form sheet gives to the region. The time
  // zone ignores an empty choice, so the field keeps the zone it had.
  return (
    <BareFormPage
      footer={
        <FormFooter
          submitLabel="Crear sucursal"
          submitDisabled={!canSubmit}
          submitting={isCreating}
          failure={failure}
          onSubmit={submit}
        />
      }
    >
      <ScreenHeader
        title={isFirstBranch ? 'Tu primera sucursal' : 'Nueva sucursal'}
        subtitle={isFirstBranch ? 'Es donde vas a vender' : 'Otro local del mismo negocio'}
        back={!isFirstBranch}
      />
      <Text tone="muted">Dale un nombre a tu local. Después elegí cómo vas a vender y cobrar.</Text>
      <TextField
        label="Nombre del local *"
        placeholder="Ej. La esquina · Centro"
        autoCapitalize="words"
        value={fields.name}
        onChangeText={(name) => change({ name })}
      />
      <FormSection icon={MapPin} title="Ubicación y contacto">
        <AddressFields
          fields={fields}
          change={change}
          beside={<PhoneField value={fields.phone} onChange={(phone) => change({ phone })} />}
        />
      </FormSection>
      <FormCollapsible icon={Clock} title="Zona horaria">
        <Select
          label="Zona horaria"
          value={fields.timeZone}
          options={TIMEZONE_OPTIONS}
          onChange={(timeZone) => timeZone && change({ timeZone })}
        />
      </FormCollapsible>
    </BareFormPage>
  );
}
