namespace Tolvix.Game;

/// <summary>All data features, in the order in which they load.</summary>
public sealed class FeatureDataManager : FeatureDataManagerBase
{
    protected override void RegisterFeatureData()
    {
        Register(new AccountData());
        Register(new InventoryData());
        Register(new NotificationData());
        Register(new RemoteData());
        Register(new VIPData());
        Register(new BattlePassData());
        Register(new LevelData());
        Register(new AdsData());
        Register(new DailyAdsData());
        Register(new MatchHistoryData());
        Register(new MatchHighlightData());
        Register(new ShopVIPData());
        Register(new InviteFriendData());
        Register(new ShopItemData());
        Register(new PushNotificationData());
        // One of the two is made, never both; the preference is read here, at registration.
        Register(Preferences.GetInt(XDDataFake.Switch) == 1 ? new XDDataFake() : new XDData());
        Register(new TLMN2Data());
        Register(new FriendData());
        Register(new StaminaData());
        Register(new RankData());
        Register(new RankingboardData());
        Register(new QuestData());
        Register(new MedalData());
        Register(new EggData());
        Register(new TourneyData());
    }
}
