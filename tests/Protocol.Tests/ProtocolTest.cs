namespace Protocol.Tests;

/// <summary>Collects what a test logs, and spells bytes in hexadecimal.</summary>
public abstract class ProtocolTest
{
    protected ProtocolTest() => ProtocolLog.Error = Logged.Add;

    protected List<string> Logged { get; } = [];

    protected static byte[] Bytes(string hex) => Convert.FromHexString(hex.Replace(" ", ""));

    protected static string Hex(byte[] bytes) => BitConverter.ToString(bytes).Replace('-', ' ');
}
