namespace Quendrix.Tests;

public class LinkRoadTests
{
    [Fact]
    public void A_play_script_follows_links()
    {
        using var road = new Road();
        road.Play("links");
    }
}
