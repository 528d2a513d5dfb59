using System.Net;
using System.Net.Sockets;

namespace Client;

/// <summary>
/// Where a login server may send the game. What the player has not named himself must be on the public network: his own computer and its
/// neighbours have programs that would take a login for their own business.
/// </summary>
internal static class GameServerAddress
{
    private static readonly IPNetwork s_publicAddresses6 = IPNetwork.Parse("2000::/3");

    private static readonly IPNetwork[] s_privateAddresses4 =
    [
        .. new[]
        {
            "0.0.0.0/8", "10.0.0.0/8", "100.64.0.0/10", "127.0.0.0/8", "169.254.0.0/16", "172.16.0.0/12", "192.0.0.0/24", "192.168.0.0/16",
            "198.18.0.0/15", "224.0.0.0/3",
        }.Select(IPNetwork.Parse),
    ];

    /// <param name="host">What the login server has answered.</param>
    /// <param name="login">
    /// The machine that has answered. What else its name stands for does not count, since that is for those to say who run the server.
    /// </param>
    /// <returns>
    /// Null for the login server's own: behind a router or tunnel it knows itself by a private address, so any such stands for that.
    /// </returns>
    public static async Task<string?> Choose(string host, IPAddress? login) =>
        Array.Find(await Resolve(host), address => IsPublic(address) || IsSame(address, login))?.ToString();

    private static bool IsSame(IPAddress address, IPAddress? login) =>
        address.Equals(login) || (login != null && IPAddress.IsLoopback(address) && IPAddress.IsLoopback(login));

    private static bool IsPublic(IPAddress address)
    {
        if (address.IsIPv4MappedToIPv6)
            address = address.MapToIPv4();
        return address.AddressFamily == AddressFamily.InterNetwork
            ? !Array.Exists(s_privateAddresses4, network => network.Contains(address))
            : s_publicAddresses6.Contains(address);
    }

    private static async Task<IPAddress[]> Resolve(string host)
    {
        try
        {
            return await Dns.GetHostAddressesAsync(host).ConfigureAwait(false);
        }
        catch (Exception error) when (error is SocketException or ArgumentException)
        {
            return [];
        }
    }
}
