using Google.Protobuf;
using Protocol;

// Every message is logged in its text form, so those that carry a session key print a copy without it.
namespace Protomsg;

public sealed partial class MsgCL2LSLoginRequest : ICustomDiagnosticMessage
{
    public string ToDiagnosticString() => SecretField.Format(this, WebSessionFieldNumber);
}

public sealed partial class MsgLS2CLLoginReply : ICustomDiagnosticMessage
{
    public string ToDiagnosticString() => SecretField.Format(this, LoginSessionFieldNumber);
}

public sealed partial class MsgCL2GSLoginRequest : ICustomDiagnosticMessage
{
    public string ToDiagnosticString() => SecretField.Format(this, LoginSessionFieldNumber);
}
