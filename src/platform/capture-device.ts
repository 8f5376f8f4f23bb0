/**
 * Opens the camera or the microphone. The browser asks for permission when it is first used. Rejects with
 * words for the person at the device.
 */
export async function openCaptureDevice(
  name: 'camera' | 'microphone',
  wanted: MediaStreamConstraints,
): Promise<MediaStream> {
  const refusals: Record<string, string> = {
    NotAllowedError: `This app may not use the ${name}. Allow it in the settings of your phone or browser, and try again.`,
    NotFoundError: `This device has no ${name}.`,
    NotReadableError: `Another app is using the ${name}.`,
  };
  // Pages without a secure address have none to offer.
  const stream = await navigator.mediaDevices?.getUserMedia(wanted).catch((error: Error) => {
    throw new Error(refusals[error.name] ?? `The ${name} can’t be used now.`);
  });
  if (!stream) throw new Error(refusals.NotFoundError);
  return stream;
}
