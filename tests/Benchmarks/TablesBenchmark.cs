/*
 * Times a full load of the shipped tables by reflection, then compares lookups of items by id in a
 * plain dictionary and in the data service. The nested service turns each table's file into a
 * table when its base class asks for one. Both lookups run through the same timing loop over the
 * same ids, and the best of the rounds is printed.
 */
using System.Diagnostics;
using Client;
using Tables;

namespace Benchmarks;

/// <summary>Loading the shipped tables, and a query of the data service against a lookup in a plain dictionary.</summary>
internal sealed class TablesBenchmark : IBenchmark
{
    private const int Passes = 2000;
    private const int Rounds = 60;

    public string Name => "tables";

    public void Run(string[] options)
    {
        IDataService data = new FolderService(ContentFolder.Find());
        // Relies on the interface having a single method of this name, since GetMethod throws when
        // it finds overloads.
        var query = typeof(IDataService).GetMethod(nameof(IDataService.QueryRecords))!;
        var clock = Stopwatch.StartNew();
        var rows = RecordSchema.All.Append(typeof(LanguageSplitDefine))
            .Sum(record => ((System.Collections.ICollection)query.MakeGenericMethod(record).Invoke(data, null)!).Count);
        Console.WriteLine($"every table and all its {rows} records, in a new process: {clock.ElapsedMilliseconds} ms");

        var plain = data.QueryRecords<ItemDefine>().ToDictionary(item => item.item_id);
        // Taken from the dictionary's own keys, so the indexer in the delegate below finds each
        // id.
        int[] ids = [.. plain.Keys];
        var (dictionary, service, allocated) = (double.MaxValue, double.MaxValue, 0L);
        // Both lookups go through a delegate of one type, so its call costs each side the same.
        Func<int, ItemDefine?> fromDictionary = id => plain[id];
        Func<int, ItemDefine?> fromService = id => data.QueryRecord<ItemDefine>(id);
        for (var round = 0; round < Rounds; round++)
        {
            dictionary = Math.Min(dictionary, Nanoseconds(ids, fromDictionary));
            var before = GC.GetAllocatedBytesForCurrentThread();
            service = Math.Min(service, Nanoseconds(ids, fromService));
            // Overwritten each round, so the last round's figure is printed, when first-use costs
            // are long past.
            allocated = GC.GetAllocatedBytesForCurrentThread() - before;
        }

        Console.WriteLine($"dictionary: {dictionary:F1} ns a lookup");
        Console.WriteLine($"data service: {service:F1} ns a query, {allocated} bytes allocated in {Passes * ids.Length} queries");
    }

    private static double Nanoseconds(int[] ids, Func<int, ItemDefine?> find)
    {
        var start = Stopwatch.GetTimestamp();
        for (var pass = 0; pass < Passes; pass++)
        {
            // KeepAlive uses the result, so the lookup cannot be optimised away.
            foreach (var id in ids)
                GC.KeepAlive(find(id));
        }

        return Stopwatch.GetElapsedTime(start).TotalNanoseconds / (Passes * ids.Length);
    }

    /// <summary>Reads the files itself, so that no application has to run.</summary>
    private sealed class FolderService(string content) : DataServiceBinary
    {
        protected override ITable<T>? CreateTable<T>() where T : class
        {
            var name = GetTableName(typeof(T));
            var bytes = File.ReadAllBytes(Path.Combine(content, TableNames.PathOf(name)));
            // Changes the array in place, and so must come before Load reads it.
            Scramble.Apply(bytes);
            return TableFile.Load<T>(bytes, name);
        }
    }
}
