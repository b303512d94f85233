/*
 * Binds request records to their result types and sends them through one private Send. A property
 * hands out that method as a typed delegate, so the compiler refuses a request paired with another
 * result than its IApiRequest names. Send reads method, path and service from the record's
 * endpoint attribute and leaves the rest to CallApiDataObject. The call itself succeeds when the
 * server answered; whether it agreed stands in the response's IsSuccess, so callers look at both.
 * A new request needs its record and one more property here.
 */
namespace Tolvix.Core;

/// <summary>Sends one kind of request. The usual values are those that a person waits for gladly.</summary>
/// <inheritdoc cref="ApiServices.CallApi{T}"/>
public delegate AsyncAction<Response<TResult>> Operation<in TRequest, TResult>(TRequest request,
    float timeout = 5, int retry = 2, float retryDelaySeconds = 0.5f) where TRequest : IApiRequest<TResult>;

/// <summary>The catalogue: everything that the services can be asked. Where a request goes stands on its record.</summary>
public sealed class GameApiServices : ApiServices
{
    // Sign-in
    public Operation<LoginDeviceRequest, LoginResponse> LoginDeviceRequest => Send;
    /// <summary>
    /// Before anyone is signed in, these go without Authorization, since GetAuthHeader adds it only
    /// while IsLogin holds.
    /// </summary>
    public Operation<LoginAuto, LoginResponse> LoginAuto => Send;
    public Operation<LoginFacebookRequest, LoginResponse> LoginFacebookRequest => Send;
    /// <summary>
    /// With EmptyResponse the verdict is the whole news: the call succeeds even when the server
    /// refused, so check IsSuccess on the response.
    /// </summary>
    public Operation<LinkFacebookRequest, EmptyResponse> LinkFacebookRequest => Send;
    public Operation<LoginGoogleRequest, LoginResponse> LoginGoogleRequest => Send;
    public Operation<LinkGoogleRequest, EmptyResponse> LinkGoogleRequest => Send;
    public Operation<LoginAppleRequest, LoginResponse> LoginAppleRequest => Send;
    public Operation<LinkAppleRequest, EmptyResponse> LinkAppleRequest => Send;
    public Operation<LoginVostrelRequest, LoginResponse> LoginVostrelRequest => Send;
    public Operation<VostrelTokenRequest, VostrelTokenResponse> VostrelTokenRequest => Send;
    public Operation<VostrelLinkRequest, VostrelLinkResponse> VostrelLinkRequest => Send;
    public Operation<VostrelLinkOTPConfirmationRequest, EmptyResponse> VostrelLinkOTPConfirmationRequest => Send;
    public Operation<VostrelForgotPasswordRequest, VostrelForgotPasswordResponse> VostrelForgotPasswordRequest => Send;
    public Operation<VostrelResetOTPConfirmationRequest, VostrelResetOTPConfirmationResponse> VostrelResetOTPConfirmationRequest => Send;
    public Operation<VostrelUpdatePasswordRequest, EmptyResponse> VostrelUpdatePasswordRequest => Send;
    /// <summary>
    /// The token is read anew for each attempt. Clear the local sign-in only after this call has
    /// ended, or a later attempt goes without Authorization.
    /// </summary>
    public Operation<LogoutRequest, EmptyResponse> LogoutRequest => Send;
    /// <summary>
    /// This and the next three give LoginResponseV1 where the sign-ins above give LoginResponse, so
    /// a handler for one doesn't fit the other.
    /// </summary>
    public Operation<AuthDeviceV1, LoginResponseV1> AuthDeviceV1 => Send;
    public Operation<AuthSocial, LoginResponseV1> AuthSocial => Send;
    public Operation<AuthSocialFbInstant, LoginResponseV1> AuthSocialFbInstant => Send;
    public Operation<AuthVostrelV1, LoginResponseV1> AuthVostrelV1 => Send;
    public Operation<BootstrapRequest, BootstrapResponse> BootstrapRequest => Send;
    public Operation<TrustedTimeRequest, TrustedTimeResponse> TrustedTimeRequest => Send;

    // Account, inventory, mail and purchases
    public Operation<MeRequest, MeResponse> MeRequest => Send;
    public Operation<MeWalletRequest, MeResponse> MeWalletRequest => Send;
    public Operation<UpdateUserMetadata, EmptyResponse> UpdateUserMetadata => Send;
    public Operation<RemoteDataRead, RemoteDataResponse> RemoteDataRead => Send;
    public Operation<RemoteDataWrite, RemoteDataResponse> RemoteDataWrite => Send;
    /// <summary>
    /// The attempts of one call share one request id, so that the server acts once. Calling the
    /// operation again makes a new id and counts as a new exchange: don't repeat it blindly after a
    /// call without an answer.
    /// </summary>
    public Operation<GoldToSilverRequest, UserWallet> GoldToSilverRequest => Send;
    public Operation<RedDotsRequest, EmptyResponse> RedDotsRequest => Send;
    public Operation<DeleteAccountRequest, EmptyResponse> DeleteAccountRequest => Send;
    public Operation<ProfileReactionRequest, ProfileReactionResponse> ProfileReactionRequest => Send;
    public Operation<InventoryRequest, UserInventoryItem[]> InventoryRequest => Send;
    public Operation<EquipSkinRequest, EquipSkinResponse> EquipSkinRequest => Send;
    public Operation<EquipMedalV2Request, EmptyResponse> EquipMedalV2Request => Send;
    public Operation<PersonalShopRequest, PersonalShop> PersonalShopRequest => Send;
    public Operation<RefreshPersonalShop, PersonalShop> RefreshPersonalShop => Send;
    public Operation<MailsGetRequest, UserMailResponse> MailsGetRequest => Send;
    /// <summary>
    /// Marking and claiming give one UserMail, not the whole UserMailResponse, so the caller can
    /// put it in place of the one it holds.
    /// </summary>
    public Operation<MailMarkAsReadRequest, UserMail> MailMarkAsReadRequest => Send;
    public Operation<MailClaimRequest, UserMail> MailClaimRequest => Send;
    public Operation<CreateTransaction, ShopTransaction> CreateTransaction => Send;
    /// <summary>
    /// A call that ends with NoAnswer leaves open whether the server took the receipt: the answer
    /// may have been lost on its way back.
    /// </summary>
    public Operation<ValidateReceipt, ShopTransaction> ValidateReceipt => Send;
    /// <summary>
    /// An answer that the transaction is still open is an answer and ends the call. The retries
    /// serve failed connections and partial answers, so asking again later is the caller's task.
    /// </summary>
    public Operation<TransactionStatus, ShopTransaction> TransactionStatus => Send;
    public Operation<TransactionHistory, ShopTransaction[]> TransactionHistory => Send;
    public Operation<CreateTransactionInternal, ShopTransaction> CreateTransactionInternal => Send;
    public Operation<ValidateReceiptInternal, ShopTransaction> ValidateReceiptInternal => Send;
    public Operation<PurchaseInternalProducts, PurchaseInternalProducts_Response> PurchaseInternalProducts => Send;
    /// <summary>
    /// Has the result type of the purchase itself, so one handler can take both answers.
    /// </summary>
    public Operation<PurchaseInternalProducts_GetStatus, PurchaseInternalProducts_Response> PurchaseInternalProducts_GetStatus => Send;

    // Daily rewards, quests, events, eggs, the lucky wheel and ad tickets
    public Operation<DailyRewardsRequest, UserDailyReward> DailyRewardsRequest => Send;
    /// <summary>
    /// Reading and claiming give the same type, so the answer can replace what the caller holds
    /// without another read.
    /// </summary>
    public Operation<DailyRewardClaimRequest, UserDailyReward> DailyRewardClaimRequest => Send;
    public Operation<ClaimDailyKit, ClaimDailyKitResponse> ClaimDailyKit => Send;
    public Operation<QuestsRequest, UserQuest[]> QuestsRequest => Send;
    /// <summary>
    /// Claiming or completing gives the one quest, while QuestsRequest gives the array.
    /// </summary>
    public Operation<QuestClaimRequest, UserQuest> QuestClaimRequest => Send;
    public Operation<QuestCompleteRequest, UserQuest> QuestCompleteRequest => Send;
    public Operation<TutorialFinishAndClaimRequest, UserQuest> TutorialFinishAndClaimRequest => Send;
    public Operation<TutorialClaimDefaultSkinRequest, TutorialClaimDefaultSkinResponse> TutorialClaimDefaultSkinRequest => Send;
    public Operation<ProfileAchievementRequest, ProfileAchievement> ProfileAchievementRequest => Send;
    public Operation<EventRequest, EventResponse[]> EventRequest => Send;
    public Operation<EventClaimRequest, EventResponse> EventClaimRequest => Send;
    public Operation<LeaderboardRequest, LeaderBoardData[]> LeaderboardRequest => Send;
    public Operation<EggBasketRequest, EggBasketResponse> EggBasketRequest => Send;
    public Operation<EggBasketRollRequest, EggBasketRollResponse> EggBasketRollRequest => Send;
    public Operation<EggBasketBreakRequest, EggBasketResponse> EggBasketBreakRequest => Send;
    public Operation<GetGachaHistory, GachaHistoryItem[]> GetGachaHistory => Send;
    public Operation<PurchaseInternalItemRequest, UserWallet> PurchaseInternalItemRequest => Send;
    public Operation<GetLuckyWheel, LuckyWheelData> GetLuckyWheel => Send;
    public Operation<LuckyWheelSpin, LuckyWheelSpinData> LuckyWheelSpin => Send;
    /// <summary>
    /// Both spins give LuckyWheelSpinData, so what shows the outcome needn't know which kind of
    /// spin it was.
    /// </summary>
    public Operation<LuckyWheelAdsSpin, LuckyWheelSpinData> LuckyWheelAdsSpin => Send;
    public Operation<GetAdTicket, GetAdTicketResponse> GetAdTicket => Send;
    public Operation<AdTicketRequestV2, GetAdTicketResponse> AdTicketRequestV2 => Send;

    // Battle pass, stamina, ranked seasons, medals, VIP and levels
    public Operation<BattlePassRequest, BattlePassResponse> BattlePassRequest => Send;
    public Operation<BattlePassClaimRequest, BattlePassRewardItem[]> BattlePassClaimRequest => Send;
    /// <summary>
    /// Both reward claims give only the reward items; a BattlePassResponse comes back from
    /// BattlePassClaimExpRequest and BattlePassBuyPointsRequest.
    /// </summary>
    public Operation<BattlePassClaimSpecialRequest, BattlePassRewardItem[]> BattlePassClaimSpecialRequest => Send;
    public Operation<BattlePassClaimExpRequest, BattlePassResponse> BattlePassClaimExpRequest => Send;
    public Operation<BattlePassBuyPointsRequest, BattlePassResponse> BattlePassBuyPointsRequest => Send;
    public Operation<DailyAdsRewardRequest, DailyAdsRewardResponse> DailyAdsRewardRequest => Send;
    public Operation<DailyAdsRewardClaimRequest, DailyAdsRewardClaimResponse> DailyAdsRewardClaimRequest => Send;
    public Operation<StaminaV1Request, StaminaV1Response> StaminaV1Request => Send;
    public Operation<BuyStaminaV1, BuyStaminaV1Response> BuyStaminaV1 => Send;
    public Operation<ClaimStaminaV1Request, ClaimStaminaV1Response> ClaimStaminaV1Request => Send;
    /// <summary>
    /// Both parts of the answer can be null, so check the season and the user each on its own.
    /// </summary>
    public Operation<RankedV1Request, RankedV1Response> RankedV1Request => Send;
    /// <summary>
    /// The result is itself a RankedTournamentUser and can take the place of ranked_tournament_user
    /// from RankedV1Request; the season isn't part of it.
    /// </summary>
    public Operation<RankedClaimV1Request, RankedClaimV1Response> RankedClaimV1Request => Send;
    public Operation<LeaderboardV1List, LeaderboardV1Item[]> LeaderboardV1List => Send;
    public Operation<UserMedalsRequest, UserMedal[]> UserMedalsRequest => Send;
    public Operation<UserMedalsEquip, EmptyResponse> UserMedalsEquip => Send;
    public Operation<ShopVipConfigRequest, ShopVipConfigItem[]> ShopVipConfigRequest => Send;
    /// <summary>
    /// Only the id of a ShopVipConfigItem goes to the server, in the path; the price that the
    /// client shows isn't part of the request.
    /// </summary>
    public Operation<ShopVipBuyRequest, EmptyResponse> ShopVipBuyRequest => Send;
    public Operation<VIPRequest, VIPResponse> VIPRequest => Send;
    public Operation<VIPClaim, VIPResponse> VIPClaim => Send;
    public Operation<UserLevelRequest, UserLevelResponse> UserLevelRequest => Send;
    public Operation<UserLevelClaimRequest, UserLevelClaimResponse> UserLevelClaimRequest => Send;

    // Friends, replays, tournaments and staff tools
    public Operation<GetFriendsByState, ApiFriend[]> GetFriendsByState => Send;
    public Operation<AddFriend, EmptyResponse> AddFriend => Send;
    public Operation<AcceptFriend, EmptyResponse> AcceptFriend => Send;
    public Operation<Unfriend, EmptyResponse> Unfriend => Send;
    public Operation<BlockFriend, EmptyResponse> BlockFriend => Send;
    public Operation<FriendSearchRequest, FriendSearchResponse[]> FriendSearchRequest => Send;
    public Operation<FindUserSingle, FindUserSingleResponse> FindUserSingle => Send;
    public Operation<FindUserMany, FindUserSingleResponse[]> FindUserMany => Send;
    public Operation<InviteStatusRequest, InviteStatusResponse> InviteStatusRequest => Send;
    public Operation<InviteStatusClaimRequest, ApiItemV2[]> InviteStatusClaimRequest => Send;
    public Operation<GetReferralPlayer, ReferralPlayerResponse> GetReferralPlayer => Send;
    public Operation<SetReferralPlayer, InviteStatusResponse> SetReferralPlayer => Send;
    public Operation<SetFCMTokenRequest, EmptyResponse> SetFCMTokenRequest => Send;
    public Operation<MatchHistoryRequest, MatchHistoryResponse[]> MatchHistoryRequest => Send;
    public Operation<MatchSaveDataRequest, MatchSaveDataResponse> MatchSaveDataRequest => Send;
    public Operation<MatchHighlightRequest, Dictionary<string, MatchHighlightResponse>> MatchHighlightRequest => Send;
    public Operation<MatchHighlightSetOrderRequest, Dictionary<string, MatchHighlightResponse>> MatchHighlightSetOrderRequest => Send;
    public Operation<MatchHighlightConfigRequest, MatchHighlightConfigItem[]> MatchHighlightConfigRequest => Send;
    public Operation<MatchHighlightChangeNameRequest, EmptyResponse> MatchHighlightChangeNameRequest => Send;
    /// <summary>
    /// A bool can't be null, so false alone doesn't tell a refusal from a missing result: look at
    /// the call and at IsSuccess first.
    /// </summary>
    public Operation<MatchHighlightDeleteRequest, bool> MatchHighlightDeleteRequest => Send;
    public Operation<TourneyListGet, Dictionary<string, TourneyResponse>> TourneyListGet => Send;
    public Operation<TourneyGet, TourneyResponse> TourneyGet => Send;
    public Operation<TourneyRegister, TourneyRegisterResponse> TourneyRegister => Send;
    public Operation<TourneyRejoin, TourneyRejoinResponse> TourneyRejoin => Send;
    public Operation<TourneyCheckIn, EmptyResponse> TourneyCheckIn => Send;
    public Operation<TourneyMyRanking, TourneyMyRakingResponse> TourneyMyRanking => Send;
    public Operation<TourneyTopRanking, TourneyLocalRank[]> TourneyTopRanking => Send;
    public Operation<InternalUserRequest, InternalUserResponse> InternalUserRequest => Send;
    public Operation<InternalUserBanRequest, InternalUserResponse> InternalUserBanRequest => Send;
    public Operation<TourneyTool, TourneyToolResponse> TourneyTool => Send;

    /// <summary>
    /// The properties reach this by method group conversion: the compiler takes TResult from the
    /// IApiRequest that the delegate's request type implements. The defaults stand on the delegate,
    /// so the arguments arrive here filled. With them, two attempts of 5 seconds and a wait of 0.5
    /// between make about 10.5 seconds at most.
    /// </summary>
    AsyncAction<Response<TResult>> Send<TResult>(IApiRequest<TResult> request, float timeout, int retry, float retryDelaySeconds)
    {
        // The runtime type counts, not the interface the parameter is declared as, since the
        // attribute stands on the record. A null request throws here, before a call has begun.
        var endpoint = EndpointAttribute.Of(request.GetType());
        // The request's members fill the path first, and the rest goes into a query or a JSON
        // body. A retry of 0 sends nothing and ends as NoAnswer.
        return CallApiDataObject<TResult>(endpoint.IsRails, endpoint.Method, endpoint.Path, request, timeout, retry, retryDelaySeconds);
    }
}
