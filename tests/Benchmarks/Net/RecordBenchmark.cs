/*
 * Plays thirty seconds of the grown scenario, saves its record and reads back the messages
 * received. Two jobs are then timed over them: parsing each body and sending it out as a
 * notification, and writing each message to a record file. The bodies are serialised beforehand,
 * so that this work counts in neither time.
 */
using System.Diagnostics;
using Client;

namespace Benchmarks;

/// <summary>What recording adds to the delivery of the messages of an entry and half a minute of play.</summary>
internal sealed class RecordBenchmark : IBenchmark
{
    private const int Rounds = 20;

    public string Name => "records";

    public void Run(string[] options)
    {
        using var game = new StartedGame("grown");
        game.Pause(30);
        var recorder = AppFacade.GetInstance().RetrieveMediator<MessageRecordMediator>()!;
        recorder.SaveToFile();
        var messages = RecordFile.Read(recorder.filePath).FindAll(record => record.mode == RecordKind.Received).ConvertAll(record => record.message!);
        var bodies = messages.ConvertAll(message => Google.Protobuf.MessageExtensions.ToByteArray(message.msg));

        var delivery = Best(() =>
        {
            for (var i = 0; i < messages.Count; i++)
            {
                var data = Protocol.ProtobufFactory.Instance.GetMessageData(messages[i].msgId)!;
                AppFacade.GetInstance().SendNotification(data.Name, data.Parse(bodies[i]));
            }
        });
        using var file = new RecordFile(Path.Combine(AppFolders.Temporary, "benchmark", "record"));
        var recording = Best(() => messages.ForEach(message => file.Write(RecordKind.Received, message.msgId, message.msg)));
        // The share is recording over delivery: 0.5 ms beside 10 ms gives 5.0 %.
        Console.WriteLine($"{messages.Count:N0} messages of {bodies.Sum(body => (long)body.Length):N0} bytes: delivered in {delivery:F2} ms, "
            + $"recorded in {recording:F2} ms, which is {100 * recording / delivery:F1} %");
    }

    /// <summary>
    /// Keeps the quickest round, since other work on the machine can only lengthen one, and early
    /// rounds also carry the JIT's compiling.
    /// </summary>
    private static double Best(Action work) => Enumerable.Range(0, Rounds).Min(_ =>
    {
        var watch = Stopwatch.StartNew();
        work();
        return watch.Elapsed.TotalMilliseconds;
    });
}
