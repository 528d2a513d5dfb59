using System.Diagnostics.CodeAnalysis;
using Google.Protobuf;
using Google.Protobuf.Reflection;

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

    /// <summary>Finds the field by its name, since its number and type differ among replies. A few replies have none.</summary>
    public static void WriteCode(IMessage reply, ErrorCode code)
    {
        if (reply.Descriptor.FindFieldByName("error_code") is not { } field)
            return;

        object value = field.FieldType switch
        {
            FieldType.Enum => code,
            FieldType.UInt32 => (uint)code,
            _ => (int)code,
        };
        field.Accessor.SetValue(reply, value);
    }
}
