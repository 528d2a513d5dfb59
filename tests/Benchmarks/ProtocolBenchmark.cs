/*
 * Compares the whole way from raw bytes to parsed messages with parsing alone. Run fills the
 * registry, takes a stream from a file or from Session, and lets Bodies cut it once into pairs of
 * parser and bytes. ParsePlainly then goes through these pairs, while Receive cuts, looks up and
 * parses the stream itself, so the ratio shows what framing and lookup add. The registry has to be
 * filled before Bodies, which finds its parsers there.
 */
using System.Buffers;
using System.Diagnostics;
using Google.Protobuf;
using Protocol;
using Protomsg;

namespace Benchmarks;

/// <summary>Cutting, looking up and parsing a stream of frames, against parsing the same bodies with their parsers at hand.</summary>
internal sealed class ProtocolBenchmark : IBenchmark
{
    private const int FrameCount = 5000;
    private const int Rounds = 600;

    public string Name => "protocol";

    /// <summary>The one option names a file of frames as they came from a server; without it, a generated session is used.</summary>
    public void Run(string[] options)
    {
        var start = Stopwatch.GetTimestamp();
        ProtobufFactory.Instance.Initialize();
        Console.WriteLine($"filling the registry: {Stopwatch.GetElapsedTime(start).TotalMilliseconds:F0} ms");
        // The stamp is not taken anew, so the second time printed includes the first.
        ProtobufFactory.WarmUp().Wait();
        Console.WriteLine($"with all descriptors: {Stopwatch.GetElapsedTime(start).TotalMilliseconds:F0} ms");

        // Exactly one option is taken as a path; none, or more than one, leads to the generated
        // session.
        var stream = options is [var path] ? File.ReadAllBytes(path) : Session();
        var bodies = Bodies(stream);

        // The two take turns and each keeps its best round, so that a busy machine and the JIT's tiers touch both alike.
        var plain = double.MaxValue;
        var framed = double.MaxValue;
        for (var round = 0; round < Rounds; round++)
        {
            plain = Math.Min(plain, Nanoseconds(() => ParsePlainly(bodies)));
            framed = Math.Min(framed, Nanoseconds(() => Receive(stream)));
        }

        Console.WriteLine($"{bodies.Length} frames, {stream.Length} bytes");
        Console.WriteLine($"plain parsing: {plain / bodies.Length:F0} ns a frame");
        Console.WriteLine($"cut, look up, parse: {framed / bodies.Length:F0} ns a frame");
        Console.WriteLine($"ratio {framed / plain:F2}");
    }

    private static void ParsePlainly((MessageParser Parser, byte[] Bytes)[] bodies)
    {
        // KeepAlive uses the parsed message, so that the JIT cannot treat the parsing as work
        // without a result.
        foreach (var (parser, bytes) in bodies)
            GC.KeepAlive(parser.ParseFrom(bytes.AsSpan()));
    }

    private static void Receive(ReadOnlySpan<byte> stream)
    {
        var factory = ProtobufFactory.Instance;
        // The span is moved past the frame just cut, without copying. The loop ends at the first
        // cut that is not complete, so whatever follows a partial frame is not read.
        for (; Frame.Cut(stream, out var frame) == FrameStatus.Complete; stream = stream[frame.Length..])
            GC.KeepAlive(factory.GetMessageData(frame.Id)?.Parse(frame.Body));
    }

    private static (MessageParser, byte[])[] Bodies(ReadOnlySpan<byte> stream)
    {
        var bodies = new List<(MessageParser, byte[])>();
        for (; Frame.Cut(stream, out var frame) == FrameStatus.Complete; stream = stream[frame.Length..])
        {
            // Frames whose id the registry does not know are left out, and the times per frame are
            // divided by the number of those kept.
            if (ProtobufFactory.Instance.GetMessageData(frame.Id) is { } data)
                bodies.Add((data.Creator().Descriptor.Parser, frame.Body.ToArray()));
        }

        return [.. bodies];
    }

    /// <summary>What a player on the world map receives: mostly small updates, and now and then the objects of a new view.</summary>
    private static byte[] Session()
    {
        // The fixed seed gives the same session in each run, which keeps results comparable.
        var random = new Random(1);
        var writer = new FrameWriter();
        var stream = new ArrayBufferWriter<byte>();
        for (var i = 0; i < FrameCount; i++)
        {
            // The arms are tried in order, so each bound closes a band: of a hundred rolls about 3
            // bring a view of twelve entities, 42 a single update and 25 a path. A roll of 44 is
            // an update, 45 a path.
            writer.Write(stream, random.Next(100) switch
            {
                < 3 => new MsgGS2CLAddSyncEntitieNotice { SyncData = { Enumerable.Range(0, 12).Select(_ => Entity(random)) } },
                < 45 => new MsgGS2CLUpdateSyncEntitieNotice { SyncData = { Entity(random) } },
                < 70 => new MsgGS2CLEntityMovePathNotice { EntityId = 77, Speed = 1200, Paths = { Point(random), Point(random) } },
                < 80 => new MsgGS2CLKeepLiveReply { ClientTime = random.NextInt64(), ServerTime = random.Next() },
                < 90 => new MsgGS2CLCityWallNotice { StartBurnTime = random.Next(), LostDurableCount = 40 },
                _ => new MsgGS2CLRepairWallReply(),
            });
        }

        return stream.WrittenSpan.ToArray();
    }

    /// <summary>
    /// The contents are messages already serialised to bytes, so parsing the entity leaves them
    /// unread.
    /// </summary>
    private static SyncEntityData Entity(Random random) => new()
    {
        EntityId = (ulong)random.NextInt64(),
        Data =
        {
            new SyncData { Type = 1, Content = new MapData { Position = Point(random) }.ToByteString() },
            new SyncData { Type = 15, Content = new EntityTypeData { ConfigId = 1001, Level = 3 }.ToByteString() },
        },
    };

    private static vector2d Point(Random random) => new() { X = random.Next(7_200_000), Y = random.Next(7_200_000) };

    private static double Nanoseconds(Action work)
    {
        var start = Stopwatch.GetTimestamp();
        work();
        return Stopwatch.GetElapsedTime(start).TotalNanoseconds;
    }
}
