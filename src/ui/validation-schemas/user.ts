import { number, object, string } from 'yup';

const PHONE = /^[+]?[(]?[0-9]{2,3}[)]?[-\s.]?[0-9]{3,4}[-\s.]?[0-9]{4,6}$/;

const phone = string()
  .trim()
  .matches(PHONE, { message: 'Please enter a valid phone number', excludeEmptyString: true });

/** What the server takes as a user. */
export default object({
  userType: number()
    .oneOf([0, 1, 2, 3, 4, 5, 6, 7], 'Invalid User Type')
    .required('User Type is a required field'),
  name: string().required(),
  email: string().email().required(),
  userName: string()
    .required()
    .matches(
      /^[0-9A-Za-z_ @.-]+$/,
      'Username must contain only letters, numbers, and the following special characters: _@.-',
    ),
  phone,
  homePhone: phone,
  // A stored user keeps the password when no other is typed.
  newPassword: string().when('id', ([id], password) =>
    id === 0 ? password.required().min(6) : password,
  ),
});
