using System.Buffers;
using Google.Protobuf;
using Protocol;
using Protomsg;

namespace Client;

/// <summary>Joins the pieces of a message that is too long for one frame.</summary>
/// <param name="deliver">Gets the message's id, and its body at the beginning of a borrowed array with its size.</param>
internal sealed class BigPackages(Action<int, byte[], int> deliver)
{
    public const int MaxBytes = 32 << 20;
    public const int MaxPieces = 16384;

    private readonly List<MsgGS2CLBigPackage> m_pieces = [];
    private uint m_sessionId;
    private int m_size;

    public void Clear()
    {
        m_pieces.Clear();
        m_sessionId = 0;
        m_size = 0;
    }

    public void Take(ReadOnlySpan<byte> body)
    {
        if (MessageCatalog.Find(Frame.BigPackageId)!.Parse(body) is not MsgGS2CLBigPackage piece || !Continues(piece))
            return;

        if (m_pieces.Count == MaxPieces || m_size + piece.Content.Length > MaxBytes)
        {
            Log.Error($"big package msg too long, bigPackageSessionId:{piece.SessionId} msgType:{piece.MsgType}");
            Clear();
            return;
        }

        m_sessionId = piece.SessionId;
        m_pieces.Add(piece);
        m_size += piece.Content.Length;
        if (m_pieces.Count == piece.PackCount)
            Deliver((int)piece.MsgType);
    }

    private static MsgGS2CLBigPackage Heading(MsgGS2CLBigPackage piece) => new(piece) { Content = ByteString.Empty };

    private bool Continues(MsgGS2CLBigPackage piece)
    {
        var fits = m_sessionId == 0 ? piece.PackIdx == 0 : piece.SessionId == m_sessionId;
        if (!fits || piece.SessionId == 0)
        {
            Log.Error($"big package msg param error:bigPackageSessionId:{m_sessionId} {Heading(piece)}");
            return false;
        }

        if (m_pieces is [.., var last] && piece.PackIdx != last.PackIdx + 1)
        {
            Log.Error($"big package msg index error, localCount:{last.PackIdx} msg:{Heading(piece)}");
            return false;
        }

        return true;
    }

    private void Deliver(int id)
    {
        var joined = ArrayPool<byte>.Shared.Rent(m_size);
        var size = 0;
        foreach (var piece in m_pieces)
        {
            piece.Content.CopyTo(joined, size);
            size += piece.Content.Length;
        }

        // Before the handlers run: one that throws must not leave a finished transfer in the way of the next.
        Clear();
        try
        {
            deliver(id, joined, size);
        }
        finally
        {
            ArrayPool<byte>.Shared.Return(joined);
        }
    }
}
