namespace Tolvix.Game;

/// <summary>One of the layers that make up the lucky wheel.</summary>
public class AnimInfo : Component
{
    [UIOutlet("Figure")] public SkeletonGraphic anim { get; set; } = null!;

    public string appear { get; set; } = "appear";

    public string idle { get; set; } = "idle";

    /// <summary>None for a layer that rests while the wheel turns.</summary>
    public string spin { get; set; } = "spin";

    public string afterSpin { get; set; } = "afterSpin";

    public string skinFree { get; set; } = "free";

    public string skinVIP { get; set; } = "vip";

    public virtual void ResetWhenAppear() => Utils.PlayAnimControl(anim, appear, false, true, true);

    /// <summary>Comes up, and gives the seconds that it takes.</summary>
    public float Appear()
    {
        Utils.PlayAnimOnceControl(anim, appear, idle, true, null, true, true);
        return SecondsOf(appear);
    }

    public void ShowSkin(bool isFree)
    {
        anim.InitialSkin = isFree ? skinFree : skinVIP;
        anim.Initialize(true);
        Utils.PlayAnimControl(anim, idle, true, true, true);
    }

    public void OnSpinStart()
    {
        if (spin != "") Utils.PlayAnimControl(anim, spin, true);
    }

    /// <summary>Rejoices, and gives the seconds that it takes.</summary>
    public float OnSpinStop()
    {
        if (afterSpin != "") Utils.PlayAnimOnceControl(anim, afterSpin, idle);
        else Utils.PlayAnimControl(anim, idle, true);
        return SecondsOf(afterSpin);
    }

    float SecondsOf(string name) => MathF.Max(0, anim.DurationOf(name));
}
