/*
 * Keeps the details, the current step and the two requests of the sign-up. Opening a business
 * registers the person and ends at 'verifica'; joining by code hands establishSession to the
 * redemption and leaves the step alone. Both share one pending flag and one error text.
 */
import { useMutation } from '@tanstack/react-query';
import { useState } from 'react';
import { apiClient } from '@/core/api/apiClient';
import { establishSession } from '@/core/session/signIn';
import { useRedeemInvitationCode } from '../invitations/useRedeemInvitationCode';
import { NEW_BUSINESS_PLACE } from '../newBusinessPlace';
import { errorCodeOf, isEmailUnverified, refusalText } from '../rules/signInErrors';
import { takeStepByPassword } from '../takeStepByPassword';
import { DATOS_VACIOS } from './datos';

type Paso = 'datos' | 'camino' | 'verifica';

/** Where people sign straight into a business, a new person opens one or joins one right away. */
export function useSignUp() {
  const [paso, setPaso] = useState<Paso>('datos');
  const [datos, setDatos] = useState(DATOS_VACIOS);
  // Not trimmed, unlike the other details: blanks can be part of a password.
  const { password } = datos;
  const firstName = datos.firstName.trim();
  const lastName = datos.lastName.trim();
  const email = datos.email.trim();
  const phone = datos.phone.trim();

  const registration = useMutation({
    mutationFn: (name: string) => {
      const person = { firstName, lastName, email, phone, password };
      // The later spread wins, so NEW_BUSINESS_PLACE would override a detail of the same name.
      const json = { tenantName: name.trim(), ...person, ...NEW_BUSINESS_PLACE };
      return takeStepByPassword({
        attempt: `business of ${email.toLowerCase()}`,
        send: () => apiClient.post('auth/register-with-email', { json }),
        isEcho: (refusal) => errorCodeOf(refusal) === 'EMAIL_ALREADY_REGISTERED',
        // An object stands for an account that waits for its e-mail to be confirmed, null for one
        // that does not. It can be empty because onSuccess ignores the value.
        read: async () => ((await waitsForProof(email, password)) ? {} : null),
      });
    },
    onSuccess: () => setPaso('verifica'),
  });
  const redemption = useRedeemInvitationCode(establishSession);

  return {
    paso,
    datos,
    setDatos,
    irACamino: () => setPaso('camino'),
    volverADatos: () => setPaso('datos'),
    crearNegocio: (name: string) => registration.mutate(name),
    unirsePorCodigo(code: string) {
      // The form already gives capitals but keeps blanks: " AB12 " goes out as "AB12".
      const shortCode = code.trim().toUpperCase();
      redemption.mutate({ shortCode, firstName, lastName, phone, password });
    },
    isPending: registration.isPending || redemption.isPending,
    error: refusalText(registration.error ?? redemption.error),
  };
}

/** A new account lets nobody in until its e-mail is confirmed. */
async function waitsForProof(email: string, password: string): Promise<boolean> {
  try {
    // A login that works means there is nothing left to confirm, hence false. The refusal for an
    // unconfirmed e-mail is the yes; other failures, such as a lost connection, answer neither way
    // and go on to the caller.
    await apiClient.post('auth/login', { json: { email: email.toLowerCase(), password } });
    return false;
  } catch (error) {
    if (isEmailUnverified(error)) return true;
    throw error;
  }
}
