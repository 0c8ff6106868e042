/*
 * Edits the branch's name, address, contact details and time zone. The values, errors and setter
 * belong to the step state, so this component keeps nothing itself; each keystroke goes through
 * setField and comes back to both the input and the preview.
 */
import Clock from 'lucide-react-native/icons/clock';
import MapPin from 'lucide-react-native/icons/map-pin';
import Phone from 'lucide-react-native/icons/phone';
import { TIMEZONE_OPTIONS } from '@/domain/branches/timeZones';
import { FormCollapsible, FormSection, FormSkeleton, RowSeparator, Select, TextField } from '@/ui';
import { LocalPreview } from '../previews/LocalPreview';
import type { LocalStepState } from './useBranchSetupLocalStep';

/**
 * Only the name and the WhatsApp number have an error shown beside them; the address, city and
 * phone are marked optional. The time zone sits in a collapsible section at the end, apart from
 * the fields that need typing.
 */
export function LocalStep({ step }: { step: LocalStepState }) {
  if (step.isLoading) return <FormSkeleton />;
  // Here setField takes a key and a value, unlike the identity step's, which takes an object. The
  // time zone is written only when the select gives a non-empty value, so clearing the choice
  // leaves the previous zone in place.
  const { form, setField, errors } = step;
  return (
    <>
      <LocalPreview name={form.name} address={form.address} city={form.city} />
      <FormSection icon={MapPin} title="Dónde está tu local">
        <TextField
          label="Nombre del local *"
          placeholder="Mi Local"
          autoCapitalize="words"
          value={form.name}
          error={errors.name}
          onChangeText={(text) => setField('name', text)}
        />
        <TextField
          label="Dirección"
          placeholder="Opcional"
          value={form.address}
          onChangeText={(text) => setField('address', text)}
        />
        <TextField
          label="Ciudad"
          placeholder="Opcional"
          value={form.city}
          onChangeText={(text) => setField('city', text)}
        />
      </FormSection>
      <RowSeparator inset={0} />
      <FormSection icon={Phone} title="Contacto con tus clientes">
        <TextField
          label="Teléfono"
          placeholder="Opcional"
          keyboardType="phone-pad"
          value={form.phone}
          onChangeText={(text) => setField('phone', text)}
        />
        <TextField
          label="WhatsApp del local"
          placeholder="+56987654321"
          keyboardType="phone-pad"
          autoCapitalize="none"
          value={form.whatsapp}
          error={errors.whatsapp}
          onChangeText={(text) => setField('whatsapp', text)}
        />
      </FormSection>
      <FormCollapsible icon={Clock} title="Zona horaria">
        <Select
          label="Zona horaria"
          value={form.timeZone}
          options={TIMEZONE_OPTIONS}
          onChange={(zone) => zone && setField('timeZone', zone)}
        />
      </FormCollapsible>
    </>
  );
}
