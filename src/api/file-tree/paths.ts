import { type Id, isSetId } from '../../core/values';
import { myNS } from '../../namespace';
import { type FilePath, filePath } from '../../platform/files/path';

/** How the clock of the job at hand stands: time that nobody has recorded yet. */
export const JOB_CLOCK: FilePath = filePath('job-clock.json');

/** A value that no cache between the device and the server has seen. */
const fresh = (): string => `r=${Math.random() * 10_000}`;

const onServer = (path: string): string => `${myNS.config.server}file/${path}`;

const formFile = (formID: Id, part = ''): string =>
  onServer(`form/${myNS.session.companyID}/${formID}/${part}?${fresh()}`);

const storeFolder = (storeID: Id): string => `${filePath(storeID)}/`;

/** Where files stand on the company server, and where the app keeps them on the device. */
export const paths = {
  /** Addresses on the company server. */
  url: {
    form: (formID: Id): string => formFile(formID),
    formEvent: (formID: Id): string => formFile(formID, 'event/'),
    formDefault: (formID: Id): string => formFile(formID, 'default/'),
    formReport: (formID: Id): string => formFile(formID, 'reports/'),
    formImage: (formID: Id, imageID: Id): string =>
      onServer(`form/${myNS.session.companyID}/${formID}/image/${imageID}`),
    formIcon: (formID: Id, file: string): string =>
      onServer(`form-icon/${formID}/${file}?mobile=true&${fresh()}`),
    /** A file of a form that the server holds. */
    upload: (submittedID: Id, file: string): string =>
      onServer(`upload/${filePath(submittedID, file)}`),
    /** The same, not out of any cache. */
    formCanvas: (submittedID: Id, file: string): string =>
      onServer(`upload/${filePath(submittedID, file)}?skipserve=true&${fresh()}`),
    /** A classic drawing of a form that the server holds, its layers in one picture. */
    uploadedCanvas: (submittedID: Id, name: string, size: string): string =>
      onServer(`upload-canvas/${submittedID}/${name}?${size}`),
    /** A picture that belongs to a form's reports. */
    formContent: (formID: Id, file: string): string => onServer(`content/${formID}/${file}`),
    job(jobID: Id, formID: Id): string {
      const number = Math.floor(Math.random() * 10_000) + 1;
      return onServer(`job/${myNS.session.companyID}/${jobID}/${formID}/?r=${number}`);
    },
    resource: (name: string): string => onServer(`company/${myNS.session.companyID}/${name}`),
    /** A small picture of a document's first page. */
    resourceThumbnail: (id: Id, extension = 'pdf'): string =>
      onServer(
        `company-thumb/${myNS.session.companyID}/${id}?ext=${encodeURIComponent(extension)}`,
      ),
  },

  /** Folders on the device, ending in "/". */
  dir: {
    forms: (): string => 'forms/',
    /** The icons of all forms. */
    formData: (): string => 'forms/data/',
    formReportRelative: (formID: Id): string => `forms/${filePath(formID)}/`,
    formID: storeFolder,
    jobs: (): string => 'jobs/',
    /** The documents of a company: the worker's own unless another is named. */
    resource: (companyID?: Id): string =>
      `r${filePath(isSetId(companyID) ? companyID : myNS.session.companyID)}/`,
  },

  /** What is read from the device: files, and folders ending in "/". */
  load: {
    form: (formID: Id): FilePath => filePath('forms', `${formID}.json`),
    formEvent: (formID: Id): FilePath => filePath('forms', `${formID}.event.json`),
    formDefault: (formID: Id): FilePath => filePath('forms', `${formID}.default.json`),
    formID: storeFolder,
    job: (jobID: Id, formID: Id): FilePath => filePath('jobs', `${jobID}.${formID}.json`),
    user: (userID: Id): string => `user/${filePath(userID)}/`,
  },
};
