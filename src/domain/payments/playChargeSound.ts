/** Silent until the app has a clip for it. */
export const playChargeSound = () => {};
