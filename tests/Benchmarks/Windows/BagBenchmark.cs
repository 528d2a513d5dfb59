/*
 * Fills the bag with made-up items, then times how it opens and scrolls. A wrapper around the data
 * service answers for the made-up ids and passes other queries on, and the shipped service is put
 * back at the end. The bag is opened repeatedly, with the longest frame kept from each opening,
 * and the last opening leaves the window up for the scrolling.
 */
using System.Diagnostics;
using Client;
using Engine.UI;
using Tables;

namespace Benchmarks;

/// <summary>Opens and scrolls a bag with 2,000 stacks in its first tab. The table has fewer items, so their rows are made up.</summary>
internal sealed class BagBenchmark : IBenchmark
{
    private const int Stacks = 2000, FirstId = 190_000_000;
    private const int Openings = 9, Frames = 1200;

    public string Name => "bag";

    public void Run(string[] options)
    {
        using var game = new StartedGame("fresh");
        game.Pause(10);
        var shipped = CoreUtils.dataService;
        // In place before the items enter the bag, because their ids have no rows in the shipped
        // table.
        CoreUtils.dataService = new MoreItems(shipped);
        for (var id = FirstId; id < FirstId + Stacks; id++)
            Shortcuts.Proxy<BagProxy>().Items[id] = new ItemInfo(id, 1 + (id % 977));

        var openings = Enumerable.Range(0, Openings).Select(_ => LongestFrameOfOpening(game)).ToList();
        // The first opening stands apart; of the eight others, sorted, index 4 is taken as the
        // median.
        Console.WriteLine(
            $"opening, longest frame: {openings[0]:F1} ms the first time, then {openings.Skip(1).Order().ElementAt(Openings / 2):F1} ms");

        var list = ((BagView)UI.s_bagInfo.View!).m_pl_mes.m_sv_list_view_ListView;
        var scrolling = Enumerable.Range(0, Frames)
            .Select(frame => Time(game, () => list.Get<ScrollRect>()!.Content!.AnchoredPosition = new(0, frame * 30))).Order().ToList();
        Console.WriteLine($"scrolling: {scrolling[Frames / 2]:F3} ms a frame, 99 in 100 under {scrolling[Frames * 99 / 100]:F3} ms");
        CoreUtils.dataService = shipped;
    }

    private static double LongestFrameOfOpening(StartedGame game)
    {
        UI.s_bagInfo.Close();
        game.Pause(1);
        // Show runs within frame 0, and 59 more frames follow, so that work which the window puts
        // off to later frames is caught too.
        return Enumerable.Range(0, 60).Max(frame => Time(game, frame == 0 ? () => UI.s_bagInfo.Show() : null));
    }

    private static double Time(StartedGame game, Action? change)
    {
        game.Settle();
        var start = Stopwatch.GetTimestamp();
        change?.Invoke();
        game.Frame();
        return Stopwatch.GetElapsedTime(start).TotalMilliseconds;
    }

    private sealed class MoreItems(IDataService shipped) : Module, IDataService
    {
        /// <summary>
        /// Built once in the constructor, so a query for a made-up item creates nothing.
        /// </summary>
        private readonly ItemDefine[] _rows =
            [.. Enumerable.Range(0, Stacks).Select(index => Like(shipped.QueryRecords<ItemDefine>(), index))];

        /// <summary>
        /// Id 190,000,005 gives row 5. An id outside the range gives null from ElementAtOrDefault,
        /// and a type other than ItemDefine gives null from the cast; both then fall through to the
        /// shipped service.
        /// </summary>
        public T? QueryRecord<T>(int id) where T : class => _rows.ElementAtOrDefault(id - FirstId) as T ?? shipped.QueryRecord<T>(id);

        public T? QueryRecord<T>(int id1, int id2) where T : class => shipped.QueryRecord<T>(id1, id2);

        /// <summary>
        /// Leaves the made-up rows out: they can be had by id alone.
        /// </summary>
        public List<T> QueryRecords<T>() where T : class => shipped.QueryRecords<T>();

        public ITable<T>? QueryTable<T>() where T : class => shipped.QueryTable<T>();

        public void SetSplitLanguage(int language) => shipped.SetSplitLanguage(language);

        public DataMode GetDataMode() => shipped.GetDataMode();

        public void RemoveRecord(Type type) => shipped.RemoveRecord(type);

        private static ItemDefine Like(List<ItemDefine> models, int index)
        {
            // Goes round the shipped items again when the index passes their count.
            var model = models[index % models.Count];
            // The priorities mix the order of the rows: 0, 1919, 1838 and so on. As 7919 and 2000
            // share no factor, the 2,000 values are all different, and the largest product, about
            // 15.8 million, fits an int.
            return new ItemDefine
            {
                item_id = FirstId + index,
                priority = index * 7919 % Stacks,
                name = model.name,
                description = model.description,
                icon = model.icon,
                level = model.level,
                icon_time_show = model.icon_time_show,
                icon_time_show_value = model.icon_time_show_value,
            };
        }
    }
}
