namespace Tolvix.Engine;

/// <summary>The walls of a small room: sound that runs in circles of different lengths, duller each time.</summary>
sealed class Room
{
    readonly float share;
    readonly float[][] lines;
    readonly int[] places;
    readonly float[] dull = new float[4];
    float deep;

    /// <param name="share">How much comes back.</param>
    /// <param name="side">0 or 1: the ears hear different walls.</param>
    public Room(float share, int side, int rate)
    {
        this.share = share * 0.35f;
        int[] lengths = [1116 + side * 23, 1277 - side * 31, 1422 + side * 37, 1617 - side * 19, 556 + side * 11, 225 + side * 7];
        lines = Array.ConvertAll(lengths, length => new float[length * rate / Synth.Rate]);
        places = new int[lines.Length];
    }

    /// <summary>What comes back while the sample is heard.</summary>
    public float Answer(float dry)
    {
        deep += 0.03f * (dry - deep);
        var wet = 0f;
        for (var k = 0; k < 4; k++)
        {
            ref var held = ref lines[k][places[k]];
            dull[k] += 0.55f * (held - dull[k]);
            wet += held;
            held = dry - deep + dull[k] * 0.82f;
            if (++places[k] == lines[k].Length) places[k] = 0;
        }
        for (var k = 4; k < lines.Length; k++)
        {
            ref var held = ref lines[k][places[k]];
            var late = held;
            held = wet + late * 0.5f;
            wet = late - held * 0.5f;
            if (++places[k] == lines[k].Length) places[k] = 0;
        }
        return wet * share;
    }
}
