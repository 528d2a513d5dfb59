/*
 * Collects the pieces in order until there are as many as the latest one states, then hands the
 * joined bytes to OnReceiveMsg under the id the pieces carry. OnReceiveBigPackage has Continues
 * check each piece before any state changes. The list, session id and size change together, and
 * session id 0 means that no transfer is under way.
 */
using Google.Protobuf;
using Protocol;
using Protomsg;

namespace Client;

// Joins the pieces of a message that is too long for one frame.
public sealed partial class ProtobufAp
{
    internal const int MaxBigPackageBytes = 32 << 20;
    internal const int MaxBigPackagePieces = 16384;

    private readonly List<MsgGS2CLBigPackage> m_bigPackageList = [];
    private uint m_bigPackageSessionId;
    private int m_bigPackageMsgSize;

    public void ClearBigPackage()
    {
        m_bigPackageList.Clear();
        m_bigPackageSessionId = 0;
        m_bigPackageMsgSize = 0;
    }

    private void OnReceiveBigPackage(ReadOnlySpan<byte> body)
    {
        if (MessageCatalog.Find(Frame.BigPackageId)!.Parse(body) is not MsgGS2CLBigPackage piece || !Continues(piece))
            return;

        // Checked before the piece is stored, so neither limit is ever exceeded. After the reset,
        // the rest of that transfer is refused too, as its indexes are not 0.
        if (m_bigPackageList.Count == MaxBigPackagePieces || m_bigPackageMsgSize + piece.Content.Length > MaxBigPackageBytes)
        {
            CoreUtils.logService.Error("big package msg too long, bigPackageSessionId:{0} msgType:{1}", piece.SessionId, piece.MsgType);
            ClearBigPackage();
            return;
        }

        m_bigPackageSessionId = piece.SessionId;
        m_bigPackageList.Add(piece);
        m_bigPackageMsgSize += piece.Content.Length;
        // Indexes start at 0 and rise by one, so with a PackCount of 3 this holds once 0, 1 and 2
        // are stored.
        if (m_bigPackageList.Count == piece.PackCount)
            DispatchBigPackage((int)piece.MsgType);
    }

    /// <summary>
    /// A refused piece is only logged and dropped; those collected so far stay.
    /// </summary>
    private bool Continues(MsgGS2CLBigPackage piece)
    {
        var fits = m_bigPackageSessionId == 0 ? piece.PackIdx == 0 : piece.SessionId == m_bigPackageSessionId;
        if (!fits || piece.SessionId == 0)
        {
            CoreUtils.logService.Error("big package msg param error:bigPackageSessionId:{0} {1}", m_bigPackageSessionId, Heading(piece));
            return false;
        }

        if (m_bigPackageList is [.., var last] && piece.PackIdx != last.PackIdx + 1)
        {
            CoreUtils.logService.Error("big package msg index error, localCount:{0} msg:{1}", last.PackIdx, Heading(piece));
            return false;
        }

        return true;
    }

    /// <summary>
    /// A copy without the content, which keeps the payload out of the log.
    /// </summary>
    private static MsgGS2CLBigPackage Heading(MsgGS2CLBigPackage piece) => new(piece) { Content = ByteString.Empty };

    private void DispatchBigPackage(int id)
    {
        var joined = s_arrayPool.Rent(m_bigPackageMsgSize);
        var size = 0;
        foreach (var piece in m_bigPackageList)
        {
            piece.Content.CopyTo(joined, size);
            size += piece.Content.Length;
        }

        // Before the handlers run: one that throws must not leave a finished transfer in the way of the next.
        ClearBigPackage();
        try
        {
            // The rented array can be longer than the message, hence the slice. It is valid only
            // during this call.
            OnReceiveMsg(id, joined.AsSpan(0, size));
        }
        finally
        {
            s_arrayPool.Return(joined);
        }
    }
}
