/** Where the phone is. A test puts its own function in place. */
export const position = {
  /** One fix; rejects with the platform's own error (code 1: the person said no). */
  current(options: PositionOptions): Promise<GeolocationPosition> {
    return new Promise((resolve, reject) => {
      navigator.geolocation.getCurrentPosition(resolve, reject, options);
    });
  },
};
