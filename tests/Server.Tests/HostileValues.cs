/*
 * Fills protobuf requests by reflection with random values. The constructor reads the ids that
 * exist in the test world once; Fill then walks the fields of a message and Value draws a fitting
 * value for each, calling Fill again for nested messages. One seeded Random drives all draws, so
 * the same seed, world and order of calls give the same requests.
 */
using System.Collections;
using Google.Protobuf;
using Google.Protobuf.Reflection;
using SQLite;

namespace Server.Tests;

/// <summary>Fills requests with values that exist, belong to others, make no sense or do not fit.</summary>
internal sealed class HostileValues
{
    /// <summary>
    /// Keeps messages that contain themselves from recursing without end: at this depth a nested
    /// message is still created but left empty.
    /// </summary>
    private const int DeepestMessage = 5;

    /// <summary>
    /// The casts to a field's type wrap these, so long.MaxValue reaches an int field as -1.
    /// </summary>
    private static readonly long[] s_senseless = [0, -1, 1, int.MinValue, int.MaxValue, uint.MaxValue, long.MinValue, long.MaxValue];
    private static readonly long[] s_numbers = [.. Enumerable.Range(1, 30)];
    private static readonly string[] s_texts = ["", "a", "Someone", "12345", "'; drop table players; --", "\0\u202e\ud83d\ude00", new('x', 9000)];

    private readonly Random _random;

    /// <summary>What the ids of a field that is named like this can be.</summary>
    private readonly (string Name, long[] Ids)[] _ids;

    public HostileValues(int seed, SQLiteConnection world)
    {
        _random = new Random(seed);
        // Order matters, as the first entry whose name is contained in the field's name wins.
        // Short names catch a lot: talent_index contains x and would get a coordinate.
        _ids =
        [
            ("hero", Read("select distinct HeroId from heroes")),
            ("army", Read("select distinct TroopId from troops")),
            ("troop", Read("select distinct TroopId from troops")),
            ("item", Read("select distinct ItemId from items")),
            ("building", Read("select distinct Number from buildings")),
            ("tech", Read("select distinct Type from technologies")),
            ("player", Read("select Id from players")),
            ("receive", Read("select Id from players")),
            ("guild", Read("select Id from alliances")),
            ("mail", Read("select Id from mails")),
            ("pos", Read("select X from entities where Type = 101 union select Y from entities where Type = 101")),
            ("x", Read("select X from entities where Type = 101")),
            ("y", Read("select Y from entities where Type = 101")),
            ("target", Read("select Id from entities union select Id from players")),
            ("entity", Read("select Id from entities")),
        ];

        // The added 1 keeps the list from being empty, which Any could not draw from.
        long[] Read(string query) => [.. world.QueryScalars<long>(query), 1];
    }

    public void Fill(IMessage message) => Fill(message, 0);

    private void Fill(IMessage message, int depth)
    {
        // On average one field in eight keeps its default. A repeated field gets up to three
        // elements, and maps are not filled.
        foreach (var field in message.Descriptor.Fields.InFieldNumberOrder().Where(field => !field.IsMap && _random.Next(8) > 0))
        {
            if (!field.IsRepeated)
                field.Accessor.SetValue(message, Value(field, depth));
            else
                Enumerable.Range(0, _random.Next(4)).ToList().ForEach(_ => ((IList)field.Accessor.GetValue(message)).Add(Value(field, depth)));
        }
    }

    private object Value(FieldDescriptor field, int depth)
    {
        if (field.FieldType == FieldType.Message)
        {
            var message = field.MessageType.Parser.ParseFrom([]);
            if (depth < DeepestMessage)
                Fill(message, depth + 1);
            return message;
        }

        // Three draws in four take a plausible id. For the field id of MsgCL2GSItemUseRequest the
        // field's own name matches nothing, but the lower-cased message name contains item, so
        // item ids are used. Without a match at all the numbers 1 to 30 serve.
        var number = _random.Next(4) == 0 ? Any(s_senseless) : Any(IdsFor(field));
        return field.FieldType switch
        {
            FieldType.String => Any(s_texts),
            FieldType.Bytes => ByteString.CopyFrom(1, 2, 3),
            FieldType.Bool => number % 2 == 0,
            FieldType.Enum => Enum.ToObject(field.EnumType.ClrType, _random.Next(4) == 0 ? (int)number : Any([.. field.EnumType.Values]).Number),
            FieldType.Float => (float)number,
            FieldType.Double => (double)number,
            FieldType.Int32 or FieldType.SInt32 or FieldType.SFixed32 => (int)number,
            FieldType.UInt32 or FieldType.Fixed32 => (uint)number,
            FieldType.Int64 or FieldType.SInt64 or FieldType.SFixed64 => number,
            _ => (ulong)number,
        };
    }

    /// <summary>A field that is only called "id" is one of what its message is about.</summary>
    private long[] IdsFor(FieldDescriptor field) => new[] { field.Name, field.ContainingType.Name.ToLowerInvariant() }
        .SelectMany(name => _ids.Where(kind => name.Contains(kind.Name))).FirstOrDefault().Ids ?? s_numbers;

    private T Any<T>(T[] values) => values[_random.Next(values.Length)];
}
