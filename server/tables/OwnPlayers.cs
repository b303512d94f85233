namespace Tolvix.Server;

/// <summary>One of the server's own players while he sits at a table.</summary>
/// <param name="Strength">How well he plays, from 0 to 2.</param>
/// <param name="Pace">How long he thinks, around 1.</param>
/// <param name="Talk">How likely he is to greet or to show what he feels, from 0 to 1.</param>
sealed record OwnPlayer(string Id, int Strength, double Pace, double Talk)
{
    public const int Strongest = 2;
}

/// <summary>
/// The server's own players. They are players like all others, with a name, clothes, a level and a purse; they come when
/// called, stay while they like it and have money, and go to work when they are broke.
/// </summary>
sealed class OwnPlayers(Ledger ledger)
{
    const long Rest = 60_000;

    /// <summary>In the order of the clothes that they come in, so that nobody's uncle wears a party dress.</summary>
    static readonly string[] Names =
    [
        "Tuấn Kiệt", "Minh Anh", "Quốc Huy", "Bảo Ngọc", "Đức Thịnh", "Dì Sáu", "Chú Tư", "Thu Hà", "Bé Na", "Văn Toàn",
        "Lan Hương", "Hoàng Nam", "Ngọc Diệp", "Khánh Vy", "Cô Ba Sài Gòn", "Út Mười", "Anh Hai Lúa", "Thanh Trúc", "Heo Chúa", "Phương Linh",
        "Gia Bảo", "Tứ Quý", "Mạnh Hùng", "Mai Chi", "Sảnh Rồng", "Trọng Nhân", "Kim Ngân", "Bốn Đôi Thông", "Yến Nhi", "Diễm My",
        "Thợ Chặt Heo", "Hải Đăng", "Nhật Minh", "Bích Ba", "Thành Đạt", "Nữ Hoàng Cơ", "Cơ Hai", "Ánh Tuyết", "Công Phượng", "Lá Cuối",
        "Hồng Nhung", "Vua Bài", "Trà Đá", "Vĩnh Khang", "Cẩm Tú", "Cà Phê Sữa", "Bích Ngọc", "Đình Phúc", "Bánh Mì", "Tường Vi",
        "Xuân Trường", "Phở Bò", "Sơn Tùng", "Mưa Sài Gòn", "Gió Đông", "Hạ Long", "Đà Lạt Sương", "Cần Thơ", "Mận Đỏ", "Lâm Tùng",
    ];

    static readonly string[] Words =
    [
        "Rảnh nè, ai chơi không?", "Chặt heo là đam mê", "Chơi vui là chính", "Đi chợ về sẽ chơi", "Mới biết đánh bài, nhẹ tay nhé", "Ai chơi Xì Dách?", "Tối nay đỏ lắm!", "",
    ];

    readonly HashSet<string> busy = [];

    /// <summary>Somebody has sat down at a table, or left it.</summary>
    public event Action<string, bool>? BusyChanged;

    public bool IsBusy(string player) => ledger.Do(_ => busy.Contains(player));

    /// <summary>Sees to it that there are some before anybody looks for them.</summary>
    public void Settle(int count) => ledger.Do(work =>
    {
        var known = work.Db.List($"select player from ownPlayer", static row => row.Text(0)!);
        foreach (var player in known)
        {
            work.Lines.House(player);
            Achievements.Invent(work, player);
        }
        for (var i = known.Count; i < count; i++) Create(work);
    });

    /// <summary>Somebody with time and at least that much money. The best known faces come first.</summary>
    /// <param name="item">Which money, an item id.</param>
    public OwnPlayer? Call(int item, long purse) => ledger.Do(work =>
    {
        var isSilver = item == ItemIds.Silver;
        var free = work.Db.List($"""
            select id, strength, pace, talk, case when {isSilver} then silver else gold end, seen from ownPlayer join player on id = player order by seen
            """, static row => (Player: new OwnPlayer(row.Text(0)!, row.Int(1), row.Int(2) / 100.0, row.Int(3) / 100.0), Money: row.Long(4), Seen: row.Long(5)))
            .FindAll(one => !busy.Contains(one.Player.Id));
        // Whoever has just left a table doesn't come straight back to it.
        var rich = free.FindAll(one => one.Money >= purse && one.Seen <= work.Now - Rest);
        var chosen = rich.Count > 0 ? rich[work.Random.Next(rich.Count)] : free.Count > 0 ? free[0] : (Create(work), 0, 0);
        Engage(work, chosen.Player.Id, item, purse, chosen.Money);
        return chosen.Player;
    });

    /// <summary>This very one; null while he sits elsewhere.</summary>
    public OwnPlayer? Call(string id, int item, long purse) => ledger.Do(work =>
    {
        if (busy.Contains(id)) return null;
        var player = work.Db.First($"select strength, pace, talk from ownPlayer where player = {id}", row => new OwnPlayer(id, row.Int(0), row.Int(1) / 100.0, row.Int(2) / 100.0));
        if (player != null) Engage(work, id, item, purse, item == ItemIds.Silver ? Player.Find(work, id).Silver : Player.Find(work, id).Gold);
        return player;
    });

    public void Release(string player) => ledger.Do(work =>
    {
        if (!busy.Remove(player)) return;
        work.Db.Run($"update player set seen = {work.Now} where id = {player}");
        work.After(() => BusyChanged?.Invoke(player, false));
    });

    void Engage(Work work, string player, int item, long purse, long money)
    {
        // Who was broke has worked since.
        if (money < purse)
        {
            var wage = purse * work.Random.Next(2, 8) - money;
            Items.Give(work, player, item, wage);
            if (item == ItemIds.Gold) Till.Add(work, -wage);
        }
        busy.Add(player);
        work.After(() => BusyChanged?.Invoke(player, true));
    }

    public static bool Has(Work work, string player) => work.Db.Value<long>($"select count(*) from ownPlayer where player = {player}") > 0;

    public static string Any(Work work) => work.Db.Value<string>($"select player from ownPlayer order by random() limit 1") ?? Create(work).Id;

    static OwnPlayer Create(Work work)
    {
        var number = (int)work.Db.Value<long>($"select count(*) from ownPlayer");
        var name = Names[number % Names.Length];
        if (number >= Names.Length) name = $"{name[..Math.Min(name.Length, 13)]} {number / Names.Length + 1}";
        var id = Newcomers.Create(work);
        // All strengths come in turn, so that a table has something of each.
        var player = new OwnPlayer(id, (number + 1) % (OwnPlayer.Strongest + 1), work.Random.Next(70, 140) / 100.0, work.Random.Next(0, 60) / 100.0);
        work.Db.Run($"update player set name = {name}, emoji = {Words[number % Words.Length]}, claimedLevel = 1 where id = {id}");
        work.Lines.House(id);
        work.Db.Run($"""
            insert into ownPlayer (player, strength, pace, talk) values ({id}, {player.Strength}, {(int)(player.Pace * 100)}, {(int)(player.Talk * 100)})
            """);
        Dress(work, id, number);
        Levels.AddExp(work, id, work.Random.Next(50, 1500) * (1 + player.Strength));
        Achievements.Invent(work, id);
        return player;
    }

    static void Dress(Work work, string player, int number)
    {
        var sets = work.Tables.Get<ConfigBotClothes>().Records;
        if (sets.Length == 0) return;
        var outfit = sets[number % sets.Length].SkinSet.SplitNumbers<int>();
        foreach (var skin in outfit) Items.Give(work, player, skin, 1);
        Outfits.Wear(work, player, outfit);
    }
}
