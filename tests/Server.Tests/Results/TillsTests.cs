/*
 * Checks that diamonds counted in several places are joined without counting them twice. A till is
 * a pair, what was added and what was spent, and the total is the sum of the differences. Where
 * both sides have a till, the larger of each number is kept; an amount that the tills don't
 * explain goes to "older". The tests join with the server, with tills counted meanwhile, and after
 * an amount was worked out from results.
 */
namespace Quendrix.Tests;

public class TillsTests : GameTest
{
    static Tills Read(string tills, int total) => new(Json.Parse(tills), total);

    /// <param name="here">The tills of this computer, and the total beside them.</param>
    [Theory]
    [InlineData("{}", 48, "{}", 60, """{"older":[60,0]}""", 60)]
    [InlineData("{}", 48, "{}", 0, """{"older":[48,0]}""", 48)]
    [InlineData("{}", 0, "{}", -5, """{"older":[0,5]}""", -5)]
    [InlineData("""{"a":[10,0]}""", 58, "{}", 60, """{"a":[10,0],"older":[60,0]}""", 70)]
    [InlineData("""{"a":[10,0]}""", 58, """{"b":[0,30],"older":[48,0]}""", 18, """{"a":[10,0],"b":[0,30],"older":[48,0]}""", 28)]
    [InlineData("""{"a":[10,0],"older":[48,0]}""", 58, """{"a":[7,3],"b":[5,5],"older":[48,0]}""", 52, """{"a":[10,3],"b":[5,5],"older":[48,0]}""", 55)]
    // An older version has added 7.
    [InlineData("""{"a":[10,0],"older":[48,0]}""", 58, "{}", 65, """{"a":[10,0],"older":[55,0]}""", 65)]
    [InlineData("""{"a":[0,40],"older":[48,0]}""", 8, "{}", 15, """{"a":[0,40],"older":[55,0]}""", 15)]
    [InlineData("""{"a":[10,0],"older":[0,0]}""", 10, """{"b":[1000001,0],"c":[-1,0],"d":5,"e":["5",0],"f":[1,2]}""", -1, """{"a":[10,0],"f":[1,2],"older":[0,0]}""", 9)]
    public void The_servers_diamonds_are_joined_with_those_here(string here, int total, string server, int serverTotal, string joined, int joinedTotal)
    {
        var tills = Read(here, total);
        // In the sixth row a is [10,0] here and [7,3] on the server, which gives [10,3]. With b at
        // [5,5] and older at [48,0] the total is 7 + 0 + 48 = 55.
        tills.JoinServer(Read(server, serverTotal));
        Assert.Equal((joined, joinedTotal), (tills.ToJson().ToString(), tills.Total));
        Assert.False(tills.JoinServer(Read(joined, joinedTotal)));

        // Diamonds are spent, and the server hasn't got the tills yet.
        tills.Add(-5);
        // With isTotalNew false the server's total must not count as news: in the first row it is
        // 60 against 55 here, and the 5 that were spent must not come back.
        Assert.True(tills.JoinServer(Read(server, serverTotal), isTotalNew: false));
        Assert.Equal(joinedTotal - 5, tills.Total);
    }

    /// <param name="meanwhile">What was counted without the stored tills. Their old total may have been unknown, too.</param>
    [Theory]
    [InlineData("{}", 48, """{"a":[10,3]}""", 55, 55)]
    [InlineData("{}", 48, """{"a":[10,3]}""", 7, 55)]
    [InlineData("""{"b":[60,12]}""", 48, """{"a":[10,3]}""", 77, 55)]
    [InlineData("{}", 48, """{"a":[10,3],"older":[48,0]}""", 55, 55)]
    [InlineData("""{"a":[10,0],"b":[38,0]}""", 48, """{"a":[10,3],"b":[30,0]}""", 37, 45)]
    public void Diamonds_that_were_counted_while_the_file_was_held_are_joined(string stored, int total, string meanwhile, int shown, int joined)
    {
        var tills = Read(stored, total);
        for (int time = 0; time < 2; time++)
        {
            // The second pass must add nothing. In the first three rows 48 stored and 10 - 3
            // counted give 55, whether the total shown was 55, 7 or 77.
            tills.Join(Read(meanwhile, shown));
            Assert.Equal(joined, tills.Total);
        }
    }

    [Fact]
    public void Diamonds_that_were_worked_out_from_results_count_only_where_the_server_has_no_tills()
    {
        foreach (var (server, total) in new[] { ("{}", 30), ("""{"b":[12,0]}""", 12) })
        {
            var tills = Read("{}", 0);
            tills.WorkOut(30);
            // Without tills the server's 12 leaves the 30 standing; with b at [12,0] the 30 are
            // dropped and 12 remain.
            tills.JoinServer(Read(server, 12));
            Assert.Equal(total, tills.Total);
        }
    }
}
