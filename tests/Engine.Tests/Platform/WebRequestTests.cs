/*
 * Runs WebRequest against a small HTTP server on the loopback address, started for the test and
 * closed after it. Serve takes requests on a pool thread and Respond echoes them, redirects or
 * answers 404 by path. Meanwhile Answer sends a request and waits on the test's clock until its
 * callback has delivered the response.
 */
using System.Net;
using System.Net.Sockets;
using System.Text;

namespace Engine.Tests;

public sealed class WebRequestTests : EngineTest
{
    private readonly HttpListener _server = new();
    private readonly string _address;

    public WebRequestTests()
    {
        // Port 0 lets the system pick a free port. The probe is disposed before the listener
        // starts, because both cannot hold the port.
        using (var probe = new TcpListener(IPAddress.Loopback, 0))
        {
            probe.Start();
            _address = $"http://{probe.LocalEndpoint}/";
        }

        _server.Prefixes.Add(_address);
        _server.Start();
        _ = Task.Run(Serve);
    }

    public override void Dispose()
    {
        _server.Close();
        base.Dispose();
    }

    [Fact]
    public void A_redirect_is_followed_and_the_last_answer_described()
    {
        var response = Answer(WebRequest.Head(_address + "moved"));

        // The server reports the method it saw in a header, so this also shows that HEAD stayed
        // HEAD across the redirect.
        Assert.Equal((true, _address + "echo", "HEAD"), (response.IsSuccess, response.FinalUrl, response.Headers["x-method"]));
    }

    [Fact]
    public void Forms_parts_and_headers_reach_the_server()
    {
        Assert.Contains("name=A%26B", Answer(WebRequest.Post(_address + "echo", [new("name", "A&B")])).Text);
        var parts = new MultipartFormDataContent { new StringContent("picture") };
        Assert.Contains("picture", Answer(WebRequest.Post(_address + "echo", parts)).Text);

        var json = WebRequest.Post(_address + "echo", new StringContent("{}"));
        json.Headers["Content-Type"] = "application/json";
        // Equality rather than Contains: the header must replace the text/plain type that
        // StringContent sets, with no charset left over.
        Assert.Equal("application/json {}", Answer(json).Text);
    }

    [Fact]
    public void Errors_of_the_server_and_of_the_network_are_told_apart()
    {
        var refused = Answer(WebRequest.Get(_address + "nothing"));
        Assert.Equal((true, false, 404), (refused.IsHttpError, refused.IsNetworkError, refused.Status));

        var local = Answer(WebRequest.Get("file:///etc/hostname"));
        // A file address never gets a status from a server, so it counts as a network error.
        Assert.Equal((false, true), (local.IsHttpError, local.IsNetworkError));
    }

    private WebResponse Answer(WebRequest request)
    {
        WebResponse? response = null;
        request.Send(answer => response = answer);
        new ScriptDriver(Clock).WaitUntil(() => response != null, () => "no answer");
        return response!;
    }

    /// <summary>Ends with the error that closing the server raises.</summary>
    private async Task Serve()
    {
        while (true)
            Respond(await _server.GetContextAsync());
    }

    private void Respond(HttpListenerContext context)
    {
        var (request, response) = (context.Request, context.Response);
        using var body = new StreamReader(request.InputStream);
        // The content type stands before the body, so one text shows both to the test.
        var echo = request.HasEntityBody ? Encoding.UTF8.GetBytes($"{request.ContentType} {body.ReadToEnd()}") : [];
        response.Headers["X-Method"] = request.HttpMethod;
        if (request.RawUrl == "/moved")
            response.Redirect(_address + "echo");
        else if (request.RawUrl != "/echo")
            response.StatusCode = 404;
        response.Close(echo, willBlock: true);
    }
}
