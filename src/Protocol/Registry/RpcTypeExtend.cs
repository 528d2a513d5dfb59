namespace Protocol;

/// <summary>The types of notifications about the record schema's protocols. Messages from the wire are published without a type.</summary>
public static class RpcTypeExtend
{
    public const string REQUEST = "REQUEST";
    public const string RESPONSE = "RESPONSE";
    public const string REQUEST_ERROR = "REQUEST_ERROR";
    public const string RESPONSE_ERROR = "RESPONSE_ERROR";
}
