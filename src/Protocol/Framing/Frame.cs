using System.Buffers.Binary;
using Google.Protobuf;

namespace Protocol;

/// <summary>One frame of the stream, the same in both directions: length and id, 16 bits each and little-endian, then the body.</summary>
public readonly ref struct Frame
{
    public const int LengthSize = 2;
    public const int IdSize = 2;
    public const int HeaderSize = LengthSize + IdSize;
    public const int MaxLength = ushort.MaxValue;
    public const int MaxBodyLength = MaxLength - HeaderSize;

    /// <summary>The id of the pieces in which the server sends a body longer than <see cref="MaxBodyLength"/>.</summary>
    public const int BigPackageId = (int)Msgtype.MsgType.KMsgGs2ClbigPackage;

    private Frame(int length, int id, ReadOnlySpan<byte> body)
    {
        Length = length;
        Id = id;
        Body = body;
    }

    /// <summary>The bytes that the frame takes in the stream, header included.</summary>
    public int Length { get; }

    public int Id { get; }

    /// <summary>A view of the bytes that the frame was cut from.</summary>
    public ReadOnlySpan<byte> Body { get; }

    /// <summary>Cuts the first frame off the received bytes. A runt has its <see cref="Length"/> and nothing else.</summary>
    public static FrameStatus Cut(ReadOnlySpan<byte> received, out Frame frame)
    {
        frame = default;
        if (received.Length < LengthSize)
            return FrameStatus.Incomplete;

        int length = BinaryPrimitives.ReadUInt16LittleEndian(received);
        if (length < LengthSize)
            return FrameStatus.Broken;
        if (length > received.Length)
            return FrameStatus.Incomplete;
        if (length < HeaderSize)
        {
            frame = new Frame(length, 0, default);
            return FrameStatus.Runt;
        }

        frame = new Frame(length, BinaryPrimitives.ReadUInt16LittleEndian(received[LengthSize..]), received[HeaderSize..length]);
        return FrameStatus.Complete;
    }

    /// <summary>The length of the message's frame. Above <see cref="MaxLength"/> it cannot be written as one.</summary>
    public static int LengthOf(IMessage message) => HeaderSize + message.CalculateSize();

    /// <summary>Writes the message's frame into a span of exactly <see cref="LengthOf"/> bytes.</summary>
    public static void Write(Span<byte> frame, int id, IMessage message)
    {
        ArgumentOutOfRangeException.ThrowIfGreaterThan(frame.Length, MaxLength);
        BinaryPrimitives.WriteUInt16LittleEndian(frame, (ushort)frame.Length);
        BinaryPrimitives.WriteUInt16LittleEndian(frame[LengthSize..], checked((ushort)id));
        message.WriteTo(frame[HeaderSize..]);
    }
}
