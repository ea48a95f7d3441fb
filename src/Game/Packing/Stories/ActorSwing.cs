namespace Quendrix.Packing;

/// <summary>Collects the keys of an actor's moves. Each move makes whole rounds, so that it begins and ends at rest.</summary>
sealed class ActorSwing
{
    const float Jump = 0.001f;

    readonly KeyTrack tilt = new(Vec2.Zero), scale = new(Vec2.One), side = new(Vec2.Zero), lift = new(Vec2.Zero);

    public void Add(ActorMove move, float from, float until)
    {
        if (move.Seconds == 0) return;
        int rounds = Math.Max(1, (int)MathF.Round((until - from) / move.Seconds));
        float round = (until - from) / rounds;
        Swing(tilt, new(move.Tilt, 0));
        Swing(side, new(move.Side, 0));
        Pulse(lift, Vec2.Zero, new(0, move.Lift));
        Pulse(scale, Vec2.One, (1 + move.Stretch / 100) * Vec2.One);
        for (int i = 1; i <= rounds && move.Fall != 0; i++)
        {
            lift.Go(from, from + i * round - Jump, new(0, -move.Fall), isSteady: true);
            lift.Go(from, from + i * round, Vec2.Zero, isSteady: true);
        }

        void Swing(KeyTrack track, Vec2 far)
        {
            if (far == Vec2.Zero) return;
            for (int i = 0; i < 2 * rounds; i++) track.Go(from, from + (i + 0.5f) * round / 2, far * (i % 2 == 0 ? 1 : -1));
            track.Go(from, until, Vec2.Zero);
        }

        void Pulse(KeyTrack track, Vec2 rest, Vec2 far)
        {
            for (int i = 1; i <= 4 * rounds && far != rest; i++) track.Go(from, from + i * round / 4, i % 2 == 1 ? far : rest);
        }
    }

    public Json Sideways => new() { ["translate"] = side.ToPoints() };
    public Json Rest => new() { ["translate"] = lift.ToPoints(), ["rotate"] = tilt.ToValues(), ["scale"] = scale.ToPoints() };
}
