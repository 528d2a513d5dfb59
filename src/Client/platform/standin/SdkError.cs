using Codes = Client.TessivSDKConstant.ErrorCode;

namespace Client;

/// <summary>The SDK's error object.</summary>
internal sealed record SdkError(string Code, string Situation, SdkError? UnderlyingException = null) : ISdkObject
{
    /// <summary>Comes with a success where the game tells it from an answer that holds nothing.</summary>
    public static SdkError None { get; } = new("0", "");

    public static SdkError NotAvailable { get; } = new(Codes.NotAvailable, "Not available on this device");

    public static SdkError Cancelled { get; } = new(Codes.Cancelled, "Cancelled");

    public static SdkError NoSession { get; } = new(Codes.NoSession, "Nobody is logged in");

    public static SdkError Banned { get; } = new(Codes.LoginRefused, "The login is refused", new(Codes.Banned, "The account is banned"));

    public static SdkError WrongPassword { get; } = new(Codes.PASSWORD_INCORRECT_ERROR_CODE, "The password is wrong");

    public static SdkError AlreadyBound { get; } = new(Codes.AlreadyBound, "Bound already");

    public static SdkError InvalidInput { get; } = new(Codes.InvalidInput, "The input is not acceptable");

    public bool IsNone => this == None;

    public bool IsOccurred => !IsNone;

    public string Suggestion => "";
}

/// <summary>Ends a request of the stand-in with an error as its answer.</summary>
internal sealed class SdkRefusal(SdkError error) : Exception(error.Situation)
{
    public SdkError Error => error;
}
