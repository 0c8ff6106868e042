export type AppVersion = {
  /** The version of the installed package, such as "1.4.0"; empty where nothing is installed. */
  installed: string;
};
