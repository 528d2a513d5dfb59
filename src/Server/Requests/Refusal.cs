using System.Diagnostics.CodeAnalysis;

namespace Server;

/// <summary>Ends a request with an error code. All that it has changed is undone; what it has put into its reply is kept.</summary>
internal sealed class Refusal(ErrorCode code, Exception? cause = null) : Exception(cause?.Message ?? code.ToString(), cause)
{
    public ErrorCode Code => code;

    public static void Unless([DoesNotReturnIf(false)] bool condition, ErrorCode code)
    {
        if (!condition)
            throw new Refusal(code);
    }
}
