using Google.Protobuf;

namespace Protocol;

/// <summary>Makes the text form of a message in which one text field must not be seen.</summary>
internal static class SecretField
{
    private const string Mask = "***";

    public static string Format<T>(T message, int fieldNumber) where T : IMessage<T>
    {
        var copy = message.Clone();
        var secret = copy.Descriptor.Fields[fieldNumber].Accessor;
        if (secret.GetValue(copy) is not "")
            secret.SetValue(copy, Mask);
        return JsonFormatter.Default.Format(copy);
    }
}
