namespace Client;

/// <summary>The SDK's constants whose bare names would be taken for the game's own.</summary>
public static class TessivSDKConstant
{
    /// <summary>The currencies of the store.</summary>
    public enum Currency
    {
        USD, RMB, EUR, TWD, BRL, MXN, THB, RUB, JPY, KRW, IDR, VND, AED, QAR, EGP, INR, SGD, CAD, GBP, AUD, MOP, PHP, COP, MYR,
    }

    /// <summary>The values of <see cref="TessivException.getCode"/>.</summary>
    public static class ErrorCode
    {
        public const string PASSWORD_INCORRECT_ERROR_CODE = "63202";
        public const string OLD_NEW_SAME_PASSWORD_ERROR_CODE = "63204";
        public const string CLIENT_IP_LIMIT_CODE_ERROR = "81212";
        public const string EMAIL_LIMIT_CODE_ERROR = "81213";
        public const string TESSIV_ID_LIMIT_CODE_ERROR = "81214";
        public const string VERIFICATION_CODE_ERROR = "25202";

        /// <summary>The player gave up, or has been told otherwise: there is nothing to show.</summary>
        public const string Cancelled = "114103";

        /// <summary>The code of the error beneath <see cref="LoginRefused"/> when the account is banned.</summary>
        public const string Banned = "911";

        public const string LoginRefused = "110001";
        public const string NotAvailable = "110002";
        public const string NoSession = "110003";
        public const string AlreadyBound = "110004";
        public const string StorageFailed = "110005";
        public const string InvalidInput = "110006";
    }
}
