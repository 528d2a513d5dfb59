using Google.Protobuf;

namespace Protocol;

/// <summary>The answer to a request, which may have been refused.</summary>
public interface IReply : IMessage
{
    /// <summary>0 if the server has done as it was asked.</summary>
    int ErrorCode { get; set; }

    /// <summary>Set by a listener that has dealt with a refusal in its own way. It does not travel.</summary>
    bool IsHandled { get; set; }
}
