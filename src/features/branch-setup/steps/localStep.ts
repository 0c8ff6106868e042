/*
 * Turns a branch and its settings into the texts of a form, checks them, and turns them back into
 * what is written on the branch. The WhatsApp number belongs to the settings, so branchChanges
 * leaves it out.
 */
import { DEFAULT_TIME_ZONE } from '@/domain/branches/timeZones';
import type { Branch, BranchSettings } from '@/domain/branches/types';

const NAME_MIN = 2;
const NAME_MAX = 140;

type LocalFields = Record<'name' | 'address' | 'city' | 'phone' | 'whatsapp' | 'timeZone', string>;

export const localFields = (
  branch: Branch | undefined,
  settings: BranchSettings | undefined,
): LocalFields => ({
  name: branch?.name ?? '',
  address: branch?.address ?? '',
  city: branch?.city ?? '',
  phone: branch?.phone ?? '',
  whatsapp: settings?.customerWhatsappNumber ?? '',
  timeZone: branch?.timeZone || DEFAULT_TIME_ZONE,
});

/**
 * A plus sign stays wherever it stands: "+56 (9) 8765-4321" becomes "+56987654321", while
 * "56+987654321" is kept as it is and fails the check below.
 */
export const normalizeWhatsapp = (text: string) => text.replace(/[\s().-]/g, '');

export function validateLocalStep({ name, whatsapp }: LocalFields) {
  const { length } = name.trim();
  const errors: { name?: string; whatsapp?: string } = {};
  if (length < NAME_MIN) errors.name = 'Mínimo 2 caracteres';
  if (length > NAME_MAX) errors.name = 'Máximo 140 caracteres';
  const number = normalizeWhatsapp(whatsapp);
  if (number && !/^\+?\d{8,15}$/.test(number)) {
    errors.whatsapp = 'Escribilo con código de país, ej. +56 9 8765 4321';
  }
  return errors;
}

const CONTACT_KEYS = ['address', 'city', 'phone'] as const;

/** What is written of a form on the branch. What was emptied is taken away. */
export function branchChanges(fields: LocalFields, stored: Branch) {
  // With a phone stored, an emptied field sends null; with none stored, the key is left out.
  const contact = CONTACT_KEYS.map((key) => [key, fields[key].trim() || null] as const);
  return {
    name: fields.name.trim(),
    ...Object.fromEntries(contact.filter(([key, value]) => value || stored[key])),
    timeZone: fields.timeZone,
  };
}
