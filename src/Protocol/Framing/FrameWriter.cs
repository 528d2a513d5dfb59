using System.Buffers;
using Google.Protobuf;
using Protomsg;

namespace Protocol;

/// <summary>Frames what a server sends on one connection, in big-package pieces where it is too long. For one thread at a time.</summary>
public sealed class FrameWriter
{
    // Leaves room for a piece's own fields: four numbers and the content's key and length.
    private const int PieceContentLength = Frame.MaxBodyLength - 32;

    private uint _lastTransfer;

    /// <summary>The message's frames in a new array.</summary>
    public byte[] ToBytes(IMessage message)
    {
        var output = new ArrayBufferWriter<byte>();
        Write(output, message);
        return output.WrittenSpan.ToArray();
    }

    /// <summary>Appends the message's frames. They must reach the socket together: two transfers never interleave.</summary>
    public void Write(IBufferWriter<byte> output, IMessage message)
    {
        var data = MessageCatalog.Find(message.GetType())
            ?? throw new ArgumentException($"{message.GetType().Name} has no message id.", nameof(message));
        var length = Frame.LengthOf(message);
        if (length <= Frame.MaxLength)
            WriteFrame(output, data.Id, message, length);
        else
            WritePieces(output, data.Id, message.ToByteArray());
    }

    private void WritePieces(IBufferWriter<byte> output, int id, ReadOnlyMemory<byte> body)
    {
        // Transfer 0 means "none" to the receiver.
        _lastTransfer = (_lastTransfer % uint.MaxValue) + 1;
        var piece = new MsgGS2CLBigPackage
        {
            SessionId = _lastTransfer,
            PackCount = (uint)((body.Length + PieceContentLength - 1) / PieceContentLength),
            MsgType = (uint)id,
        };
        for (; !body.IsEmpty; piece.PackIdx++)
        {
            var content = body[..Math.Min(body.Length, PieceContentLength)];
            piece.Content = UnsafeByteOperations.UnsafeWrap(content);
            WriteFrame(output, Frame.BigPackageId, piece, Frame.LengthOf(piece));
            body = body[content.Length..];
        }
    }

    private static void WriteFrame(IBufferWriter<byte> output, int id, IMessage message, int length)
    {
        Frame.Write(output.GetSpan(length)[..length], id, message);
        output.Advance(length);
    }
}
