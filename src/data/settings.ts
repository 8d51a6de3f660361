/** Addresses of the deployment. An empty one means: no request, and what is built in or cached serves. */
export const settings = {
  /** The folder of promotion pictures, with its closing slash. */
  promotionFolder: '',
  freeChipsPage: '',
  fanPage: '',
  privacyPage: '',
};
