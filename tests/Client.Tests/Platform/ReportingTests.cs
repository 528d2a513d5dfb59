/*
 * Sends player reports to a small HTTP server on the loopback address and checks both what is
 * posted and how the answer is judged. Serve starts the listener and points the settings at it, so
 * it has to run before the report is sent. The report's callback is awaited first, then the
 * request that the server captured.
 */
using System.Net;
using System.Net.Sockets;
using System.Security.Cryptography;
using System.Text;
using System.Web;
using Reply = Client.TessivInGameReporting.WebRequestReturn;

namespace Client.Tests;

public sealed class ReportingTests : PlatformTest
{
    private static TessivInGameReporting Reporting => TessivInGameReporting.shareInstance();

    [Fact]
    public async Task A_complaint_is_posted_in_order_and_signed()
    {
        var id = LogIn().getTessivId();
        Sdk.setCharID("7");
        var request = Serve(200, """{"data": [1], "error": {"code": 3, "message": "no"}}""");

        var (answered, reply) = Await<(bool, Reply?)>(done => Reporting.ReportComplain("9", "Ä&", "a b", (ok, body) => done((ok, body))));

        var (line, body) = await request;
        var form = HttpUtility.ParseQueryString(body);
        // The signature covers the percent-encoded values in the order of their names, with a
        // space as %20. The timestamp is copied from the posted form, as the test can't know it
        // beforehand.
        var signed = $"content=a%20b&game_id=10100100010&nickname=7&target_nickname=%C3%84%26&target_tessivid=9&tessivid={id}"
            + $"&timestamp={form["timestamp"]}&type_id=1";
        Assert.StartsWith("POST /complain/do ", line);
        Assert.Equal(Convert.ToHexStringLower(MD5.HashData(Encoding.UTF8.GetBytes(signed))), form["sign"]);
        Assert.Equal(form.AllKeys.Order(StringComparer.Ordinal), form.AllKeys);
        // An error inside a readable answer still counts as answered: the flag is true and code 3
        // is passed on.
        Assert.Equal((true, 3, "Ä&"), (answered, reply!.error!.code, form["target_nickname"]));
    }

    /// <summary>
    /// A status of 500 fails even with valid JSON, and 200 fails with a body that isn't JSON.
    /// Status 0 starts no server at all.
    /// </summary>
    [Theory]
    [InlineData(500, "{}")]
    [InlineData(200, "<html>")]
    [InlineData(0, "no service is set")]
    public void A_score_without_a_readable_answer_fails(int status, string body)
    {
        if (status != 0)
            _ = Serve(status, body);

        Assert.Equal((false, null), Await<(bool, Reply?)>(done => Reporting.ReportScore("", 5, (ok, reply) => done((ok, reply)))));
    }

    /// <summary>Answers one request, and gives its first line and its body.</summary>
    private static Task<(string Line, string Body)> Serve(int status, string answer)
    {
        // Port 0 lets the system choose a free port, which is known once the listener has started.
        var listener = new TcpListener(IPAddress.Loopback, 0);
        listener.Start();
        GameSettings.Current.ReportUrl = $"http://{listener.LocalEndpoint}/";
        return Task.Run(() =>
        {
            using var client = listener.AcceptTcpClient();
            // One connection is enough; closing the listener here leaves a further request without
            // an answer.
            listener.Dispose();
            using var reader = new StreamReader(client.GetStream());
            var head = new List<string>();
            while (reader.ReadLine() is { Length: > 0 } line)
                head.Add(line);
            // Content-Length counts bytes and the buffer characters. They agree because the form
            // is percent-encoded ASCII.
            var body = new char[int.Parse(head.Single(line => line.StartsWith("Content-Length", StringComparison.Ordinal)).Split(' ')[1])];
            reader.ReadBlock(body);
            client.GetStream().Write(Encoding.UTF8.GetBytes($"HTTP/1.1 {status} X\r\nContent-Length: {answer.Length}\r\n\r\n{answer}"));
            return (head[0], new string(body));
        });
    }
}
