/*
 * Starts a real server on a temporary folder that holds a published archive and, outside the
 * published folders, a secret file. Ask writes a request byte for byte and returns the whole
 * answer, head and body, as text for the tests to compare. The test framework builds the class
 * anew for each case, so each has its own folder and server, which Dispose takes down again.
 */
using System.Net.Sockets;
using System.Text;

namespace Server.Tests;

/// <summary>The web port, asked over a bare socket, since an HTTP client would tidy hostile paths.</summary>
public sealed class WebTests : IDisposable
{
    /// <summary>
    /// Serves both as the path of the request and, appended to the data folder, as the path of the
    /// file. It is appended by concatenation because Path.Combine would drop the folder before a
    /// rooted path.
    /// </summary>
    private const string Archive = "/hotfix/Android/1.0.0/3.zip";

    private readonly string _data = Directory.CreateTempSubdirectory("web-test-").FullName;
    private readonly GameServer _server;

    public WebTests()
    {
        Directory.CreateDirectory(Path.GetDirectoryName(_data + Archive)!);
        File.WriteAllText(_data + Archive, "0123456789");
        File.WriteAllText(Path.Combine(_data, "secret.txt"), "hidden");
        _server = new GameServer(new ServerOptions { DatabasePath = Path.Combine(_data, ServerOptions.DatabaseName) });
    }

    public void Dispose()
    {
        // The server goes first, so that it no longer holds files in the folder that is deleted
        // next.
        _server.Dispose();
        Directory.Delete(_data, recursive: true);
    }

    /// <summary>
    /// The file has ten bytes, numbered 0 to 9. An offset of 4 leaves six of them, an offset of 10
    /// lies past the end and gives 416, and a range counted from the end is ignored, so the whole
    /// file comes.
    /// </summary>
    [Theory]
    [InlineData("HEAD", "", 200, "Content-Length: 10", "")]
    [InlineData("GET", "", 200, "Content-Length: 10", "0123456789")]
    [InlineData("GET", "Range: bytes=4-\r\n", 206, "Content-Range: bytes 4-9/10", "456789")]
    [InlineData("GET", "Range: bytes=10-\r\n", 416, "Content-Length: 0", "")]
    [InlineData("GET", "Range: bytes=-3\r\n", 200, "Content-Length: 10", "0123456789")]
    [InlineData("DELETE", "", 405, "Content-Length: 0", "")]
    public void An_archive_is_served_whole_or_from_an_offset(string method, string range, int status, string header, string body)
    {
        // The first empty line parts the head from the body, which is an empty string when nothing
        // is sent.
        var answer = Ask(method, Archive, range).Split("\r\n\r\n");

        Assert.StartsWith($"HTTP/1.1 {status}", answer[0]);
        Assert.Contains(header, answer[0]);
        Assert.Equal(body, answer[1]);
    }

    /// <summary>
    /// Climbs out with plain dots, encoded dots, an encoded slash and an encoded backslash, then
    /// tries a double slash before an absolute path, folders instead of files, and names outside
    /// the published folders.
    /// </summary>
    [Theory]
    [InlineData("/hotfix/../secret.txt")]
    [InlineData("/hotfix/%2e%2e/secret.txt")]
    [InlineData("/hotfix/..%2fsecret.txt")]
    [InlineData("/hotfix/..%5csecret.txt")]
    [InlineData("/hotfix//etc/hosts")]
    [InlineData("/hotfix/Android")]
    [InlineData("/hotfix")]
    [InlineData("/pictures/..%2f..%2fsettings.json")]
    [InlineData("/settings.json")]
    public void Nothing_outside_the_published_folders_is_served(string path) => Assert.StartsWith("HTTP/1.1 404", Ask("GET", path));

    [Theory]
    [InlineData("")]
    [InlineData("?game_id=10100100020")]
    [InlineData("?game_id=../../settings")]
    public void An_edition_without_a_page_gets_the_English_one(string query)
    {
        var answer = Ask("GET", $"/notices{query}");

        Assert.Contains("Welcome to Hearthmarch", answer);
        Assert.Contains($"{_server.Site}/pictures/welcome.png", answer);
    }

    private string Ask(string method, string path, string headers = "")
    {
        var site = new Uri(_server.Site);
        // A server that stops answering fails the test after ten seconds instead of hanging it.
        using var client = new TcpClient(site.Host, site.Port) { ReceiveTimeout = 10_000 };
        using var stream = client.GetStream();
        // Extra headers are inserted as they are, so each must end with its own line break.
        // Closing the connection is what lets ReadToEnd return.
        stream.Write(Encoding.ASCII.GetBytes($"{method} {path} HTTP/1.1\r\nHost: {site.Authority}\r\n{headers}Connection: close\r\n\r\n"));
        return new StreamReader(stream).ReadToEnd();
    }
}
