using System.Text;
using Google.Protobuf;
using Protocol;

namespace Client;

/// <summary>
/// A recorded session: records one after another, each a time, a kind, and either id, length and body of a message or three floats.
/// </summary>
public sealed class RecordFile : IDisposable
{
    private const int ViewSize = 3 * sizeof(float);

    private readonly BinaryWriter m_writer;
    private byte[] m_body = new byte[4096];

    /// <exception cref="IOException">The file exists, or cannot be made.</exception>
    public RecordFile(string path)
    {
        Directory.CreateDirectory(Path.GetDirectoryName(path)!);
        m_writer = new BinaryWriter(new FileStream(path, FileMode.CreateNew, FileAccess.Write, FileShare.Read, 1 << 16));
    }

    private static long Now => Time.Clock.GetUtcNow().ToFileTime();

    /// <summary>The records up to the end, or up to the first that is cut off or makes no sense. Unknown messages are left out.</summary>
    public static List<RecordCmd> Read(string path)
    {
        var records = new List<RecordCmd>();
        using var reader = new BinaryReader(File.OpenRead(path), Encoding.UTF8);
        try
        {
            while (reader.BaseStream.Position < reader.BaseStream.Length)
            {
                if (ReadRecord(reader) is { } record)
                    records.Add(record);
            }
        }
        catch (Exception error) when (error is EndOfStreamException or InvalidDataException)
        {
            Log.Error($"{path} ends inside a record, after {records.Count}.");
        }

        return records;
    }

    public void Write(RecordKind kind, int id, IMessage message)
    {
        var size = message.CalculateSize();
        if (size > m_body.Length)
            m_body = new byte[Math.Max(size, 2 * m_body.Length)];
        message.WriteTo(m_body.AsSpan(0, size));
        Begin(kind);
        m_writer.Write(id);
        m_writer.Write(size);
        m_writer.Write(m_body, 0, size);
    }

    public void Write(float x, float z, float zoom)
    {
        Begin(RecordKind.View);
        m_writer.Write(x);
        m_writer.Write(z);
        m_writer.Write(zoom);
    }

    public void Dispose() => m_writer.Dispose();

    private static RecordCmd? ReadRecord(BinaryReader reader)
    {
        var (time, kind) = (reader.ReadInt64(), (RecordKind)reader.ReadByte());
        if (kind == RecordKind.View)
        {
            Require(reader, ViewSize);
            return new RecordCmd(time, kind, new Vector3(reader.ReadSingle(), reader.ReadSingle(), reader.ReadSingle()), null);
        }

        var (id, size) = (reader.ReadInt32(), reader.ReadInt32());
        Require(reader, size);
        var body = reader.ReadBytes(size);
        return ProtobufFactory.Instance.GetMessageData(id)?.Parse(body) is { } message
            ? new RecordCmd(time, kind, default, new MsgContent(id, message))
            : null;
    }

    /// <summary>Before the memory for it is taken.</summary>
    private static void Require(BinaryReader reader, int size)
    {
        if (size < 0 || size > reader.BaseStream.Length - reader.BaseStream.Position)
            throw new InvalidDataException();
    }

    private void Begin(RecordKind kind)
    {
        m_writer.Write(Now);
        m_writer.Write((byte)kind);
    }
}
