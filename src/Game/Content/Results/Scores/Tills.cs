namespace Quendrix;

/// <summary>
/// The diamonds of one language, counted like the money in several tills. Each start of the game has a till of its own, with all that was
/// earned and all that was spent. Nobody else changes it and its numbers never fall, so copies are joined by taking the greater of each
/// number, in any order and as often as one likes. Each song, story and film that was bought has a till, too, named after it: a thing that
/// is bought at two computers before they meet is paid once.
/// </summary>
sealed class Tills
{
    /// <summary>The till for what was there before the game had tills.</summary>
    const string Older = "older";

    const int Most = 1_000_000;

    /// <summary>The tills that this start of the game has drawn, one for each pupil and language.</summary>
    static readonly HashSet<string> drawn = [];

    readonly SortedDictionary<string, (int Earned, int Spent)> tills = new(StringComparer.Ordinal);

    /// <summary>What was there before the game had tills, until it is compared with the server's total.</summary>
    int before;

    /// <param name="stored">As <see cref="ToJson"/> gives it. Numbers that no child can have are left out.</param>
    /// <param name="total">The total that stands beside it. What none of the tills holds was there before them.</param>
    public Tills(Json stored, int total)
    {
        foreach (var (name, pair) in stored.Members)
            if (IsPossible(pair[0]) && IsPossible(pair[1])) tills[name] = (pair[0].AsInt(), pair[1].AsInt());
        before = total - Counted;

        static bool IsPossible(Json number) => number.IsNumber && number.AsLong() is >= 0 and <= Most;
    }

    public int Total => before + Counted;

    public bool IsEmpty => before == 0 && tills.Values.All(till => till == default);

    /// <summary>What was there before is only the sum of the lessons' results. It holds where the server has no tills.</summary>
    public bool IsWorkedOut { get; set; }

    int Counted => (int)Math.Clamp(tills.Values.Sum(till => (long)till.Earned - till.Spent), -Most, Most);

    /// <param name="diamonds">Below 0 when they are spent.</param>
    public void Add(int diamonds)
    {
        // The name has a letter, since no symbol comes twice in it: numbers are the names of lessons.
        string own = tills.Keys.FirstOrDefault(drawn.Contains) ?? QenId.GetUUID();
        drawn.Add(own);
        Add(own, diamonds);
    }

    /// <param name="thing">Its name, which has a letter, too.</param>
    public void Buy(string thing, int price) => tills[thing] = (0, Math.Clamp(price, tills.GetValueOrDefault(thing).Spent, Most));

    public bool HasBought(string thing) => tills.ContainsKey(thing);

    void Add(string name, int diamonds)
    {
        var (earned, spent) = tills.GetValueOrDefault(name);
        diamonds = Math.Clamp(diamonds, -Most, Most);
        tills[name] = diamonds < 0 ? (earned, Math.Min(Most, spent - diamonds)) : (Math.Min(Most, earned + diamonds), spent);
    }

    /// <summary>Takes the place of diamonds that no file tells any more.</summary>
    public void WorkOut(int earned)
    {
        if (tills.Count == 0 && earned > before) (before, IsWorkedOut) = (earned, true);
    }

    /// <summary>Joins what was counted while this copy couldn't be read.</summary>
    public void Join(Tills later)
    {
        foreach (var (name, (earned, spent)) in later.tills)
        {
            var own = tills.GetValueOrDefault(name);
            tills[name] = (Math.Max(own.Earned, earned), Math.Max(own.Spent, spent));
        }
        // It was compared with the server's total meanwhile.
        if (before == 0 || !later.tills.ContainsKey(Older)) return;
        int known = before;
        (before, IsWorkedOut) = (0, false);
        KeepAtLeast(known);
    }

    /// <summary>Joins the server's copy. What was there before the game had tills gets into one.</summary>
    /// <param name="isTotalNew">False for the total that was joined last time.</param>
    /// <returns>True when the server lacks something.</returns>
    public bool JoinServer(Tills server, bool isTotalNew = true)
    {
        var known = server.tills.ToDictionary();
        bool isOfOlderVersion = known.Count == 0;
        // At the first join the tills here aren't in the server's total yet. Later, an older version has taken them over and added to them.
        if (!isOfOlderVersion || !tills.ContainsKey(Older)) server.KeepAtLeast(server.Total);
        else if (isTotalNew) Add(Older, Math.Max(0, server.Total - Counted));
        if (isOfOlderVersion || !IsWorkedOut) server.KeepAtLeast(before);
        (before, server.before, IsWorkedOut) = (0, 0, false);
        tills.TryAdd(Older, default);
        Join(server);
        return tills.Any(till => known.GetValueOrDefault(till.Key) is var there && (till.Value.Earned > there.Earned || till.Value.Spent > there.Spent));
    }

    /// <summary>What is missing to a total from before the game had tills goes into <see cref="Older"/>.</summary>
    void KeepAtLeast(int total)
    {
        var older = tills.GetValueOrDefault(Older);
        int missing = total - Math.Max(older.Earned - older.Spent, Counted);
        if (total != 0 && (missing > 0 || tills.Count == 0)) Add(Older, missing);
    }

    /// <summary>As {"k3f9":[earned,spent]}.</summary>
    public Json ToJson()
    {
        if (tills.Count == 0) return Json.Missing;
        var json = new Json();
        foreach (var (name, (earned, spent)) in tills) json[name] = Json.Array(earned, spent);
        return json;
    }
}
