/** The sign-in library wants an e-mail address for each user. In this domain, none exists. */
export const PHONE_LOGIN_DOMAIN = "phone.mavu.invalid";

/** A new service has one registered user with a history. The other number is free to be registered. */
export const SEED = {
  user: {
    id: "7a3f6c1e-0d5b-4e0c-9a52-6f2f3a9d1b01",
    phoneNumber: "+12125550123",
    quendoNumber: "+12125550150",
    name: "Robin Ellis",
    email: "robin.ellis@mail.example",
  },
  newPhoneNumber: "+13125550142",
  code: "4242",
} as const;
