export type AppVersion = {
  /** The version of the installed package, such as "1.4.0"; empty where nothing is installed. */
  installed: string;
  /** What people are told: also a page in a browser was built from some version. */
  name: string;
};
